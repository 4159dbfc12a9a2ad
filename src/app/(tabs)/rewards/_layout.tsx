import { NestedStack } from '@/modules/startup'

export default () => <NestedStack />
