import { useState } from 'react'
import { Button } from '@/components/Button'
import { postNotification } from '@/platform/pushes/notifications'
import { NumberField } from '../parts/NumberField'
import { Row } from '../parts/Row'
import { showFailure } from '../parts/showFailure'

const TARGET = 'morvelatv://sign-in'

/** Creates a notification in the format that the CRM uses. */
const createNotification = () => ({
  identifier: `dev-iterable-test-${Date.now()}`,
  title: 'Test',
  body: 'This should open the account creation screen',
  data: {
    uri: TARGET,
    itbl: JSON.stringify({
      templateId: 1234567,
      messageId: '0123456789abcdef0123456789abcdef',
      isGhostPush: false,
      defaultAction: { type: 'openUrl', data: TARGET },
    }),
  },
})

const show = () => void postNotification(createNotification()).catch(showFailure)

export function TestNotification() {
  const [delay, setDelay] = useState('0')

  function trigger() {
    const seconds = Number(delay)
    if (seconds > 0) setTimeout(show, seconds * 1000)
    else show()
  }

  return (
    <>
      <Row title="Test Iterable foreground notification">
        <NumberField label="Delay (s)" placeholder="Delay (s)" value={delay} onChange={setDelay} />
      </Row>
      <Button text="Trigger" onPress={trigger} />
    </>
  )
}
