import { useEffect, useState } from 'react'
import { Button } from '@/components/Button'
import { prompt } from '@/platform/ui/dialogs'
import { useAppSelector, useUser } from '@/state/hooks'
import { Row } from '../parts/Row'
import { changeUser, findPreviousUserId, restoreUser } from './switchUser'

const askForUser = () =>
  prompt(
    'Enter new user id',
    'Value can be anything except empty string and must differ from your current id.',
    [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Submit', onPress: (userId = '') => void changeUser(userId) },
    ],
    { placeholder: 'start typing' },
  )

export function UserSwitch() {
  const { userId } = useUser()
  const storedId = useAppSelector((state) => state.persistedLocalData.manuallyChangedPreviousUserId)
  const [previousId, setPreviousId] = useState<string>()

  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of either can change the previous user
  useEffect(() => void findPreviousUserId().then(setPreviousId), [userId, storedId])

  return (
    <>
      <Row title="Change UserId">
        <Button text="Set UserId" textSize="sm" onPress={askForUser} />
      </Row>
      <Row title="Restore previous UserId">
        <Button
          text="Restore UserId"
          textSize="sm"
          disabled={!previousId || previousId === userId}
          onPress={restoreUser}
        />
      </Row>
    </>
  )
}
