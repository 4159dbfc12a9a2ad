import { PlaceholderScreen } from '@/components/PlaceholderScreen'

export default () => <PlaceholderScreen name="Verify your e-mail" />
