import { NestedStack } from '@/components/NestedStack'

export default () => <NestedStack titleKey="search:search" />
