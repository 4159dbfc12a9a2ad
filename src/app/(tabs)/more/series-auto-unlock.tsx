import { PlaceholderScreen } from '@/components/PlaceholderScreen'

export default () => <PlaceholderScreen name="Series on Auto-unlock" />
