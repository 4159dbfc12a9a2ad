import { NestedStack } from '@/components/NestedStack'

export default () => <NestedStack titleKey="ui:rewards" />
