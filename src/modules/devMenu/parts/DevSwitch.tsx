import { Switch } from '@/components/Switch'
import { Row } from './Row'

type DevSwitchProps = { title: string; value: boolean; onToggleSwitch: (value: boolean) => void }

export const DevSwitch = ({ title, value, onToggleSwitch }: DevSwitchProps) => (
  <Row title={title}>
    <Switch aria-label={title} value={value} onValueChange={onToggleSwitch} />
  </Row>
)
