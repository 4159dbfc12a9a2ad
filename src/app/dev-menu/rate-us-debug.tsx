import { PlaceholderScreen } from '@/components/PlaceholderScreen'

export default () => <PlaceholderScreen name="Rating prompt" />
