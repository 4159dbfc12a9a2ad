import { NestedStack } from '@/components/NestedStack'

export default () => <NestedStack titleKey="ui:for-you" hidesHeader contentStyle={{}} />
