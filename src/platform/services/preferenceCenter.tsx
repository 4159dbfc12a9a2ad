import type { FormEvent } from 'react'
import { createRoot } from 'react-dom/client'
import type { PreferenceCenter } from './consentSdk.types'

interface Props extends PreferenceCenter {
  isChosen: (categoryId: string) => boolean
  onSave: (isWanted: (categoryId: string) => boolean) => void
  onFinished: () => void
}

/**
 * Opens the web app's preference center, where viewers choose what data they share. On phones the OneTrust SDK has a
 * screen for this.
 */
export function openPreferenceCenter(props: Props) {
  const dialog = document.body.appendChild(document.createElement('dialog'))
  dialog.id = 'preference-center'
  dialog.setAttribute('aria-labelledby', 'preference-center-title')
  const root = createRoot(dialog)
  dialog.addEventListener('close', () => {
    props.onFinished()
    root.unmount()
    dialog.remove()
  })
  root.render(<Content {...props} onClose={() => dialog.close()} />)
  // Browsers draw this dialog on top of all of the app's screens.
  dialog.showModal()
}

function Content({ title, description, categories, ...props }: Props & { onClose: () => void }) {
  function save(isWanted: (categoryId: string) => boolean) {
    props.onSave(isWanted)
    props.onClose()
  }

  function saveChosen(event: FormEvent<HTMLFormElement>) {
    event.preventDefault()
    // Lacks the categories that are always on, because their boxes are disabled. `onSave` adds them.
    const chosen = new FormData(event.currentTarget).getAll('category')
    save((id) => chosen.includes(id))
  }

  return (
    <form onSubmit={saveChosen}>
      <style>{css}</style>
      <header>
        <h2 id="preference-center-title">{title}</h2>
        <button type="button" aria-label={props.close} onClick={props.onClose} />
      </header>
      <p>{description}</p>
      <ul>
        {categories.map(({ id, name, description: purpose, isAlwaysOn = false }) => (
          <li key={id}>
            <label>
              <b>{name}</b>
              <input
                type="checkbox"
                name="category"
                value={id}
                defaultChecked={isAlwaysOn || props.isChosen(id)}
                disabled={isAlwaysOn}
              />
            </label>
            <p>{purpose}</p>
          </li>
        ))}
      </ul>
      <footer>
        <button type="button" onClick={() => save(() => true)}>
          {props.allowAll}
        </button>
        {/* The only submit button, because the Enter key presses the first one, also on a checkbox. */}
        <button type="submit">{props.confirm}</button>
      </footer>
    </form>
  )
}

const css = `
#preference-center {
  box-sizing: border-box;
  width: min(100%, 480px);
  max-width: none;
  max-height: 92%;
  scroll-padding: 0 0 86px;
  margin: auto auto 0;
  padding: 0;
  border: 0;
  border-radius: 20px 20px 0 0;
  background: #1b1a1d;
  color: #fff;
  font: 14px/21px PlusJakartaSans_Regular, sans-serif;
  animation: preference-center 250ms ease-out, preference-center-shield 500ms;
}
#preference-center::backdrop { background: rgb(0 0 0 / 0.6); }
/* Ignores taps for 500 ms: the dialog may have been opened by the first tap of a double tap. */
@keyframes preference-center-shield { from, to { pointer-events: none; } }
@keyframes preference-center { from { transform: translateY(100%); } }
@media (min-width: 600px) { #preference-center { margin: auto; border-radius: 20px; } }
@media (prefers-reduced-motion) { #preference-center { animation-duration: 0s, 500ms; } }
#preference-center form { padding: 20px 20px 0; }
#preference-center header, #preference-center label, #preference-center footer {
  display: flex;
  align-items: center;
  justify-content: space-between;
  gap: 12px;
}
#preference-center footer { position: sticky; bottom: 0; padding: 12px 0 20px; background: #1b1a1d; }
#preference-center :is(h2, b) { margin: 0; font: 15px/24px PlusJakartaSans_Bold, sans-serif; }
#preference-center h2 { font-size: 19px; }
#preference-center p { margin: 6px 0 0; color: #acb0b2; }
#preference-center ul { margin: 20px 0 0; padding: 0; list-style: none; }
#preference-center li { padding: 14px 0; border-top: 1px solid #444347; }
#preference-center label { min-height: 28px; cursor: pointer; }
#preference-center input {
  flex: none;
  appearance: none;
  width: 48px;
  height: 28px;
  margin: 0;
  border-radius: 14px;
  background: radial-gradient(circle at 14px, #fff 10.5px, transparent 11px) #6a686f;
  /* Contrast themes would remove the background, so that viewers couldn't see what is on. */
  forced-color-adjust: none;
  cursor: inherit;
}
#preference-center input:checked { background: radial-gradient(circle at 34px, #fff 10.5px, transparent 11px) #8251ec; }
#preference-center input:disabled { opacity: 0.5; cursor: default; }
#preference-center button {
  flex: 1;
  min-height: 46px;
  border: 0;
  border-radius: 6px;
  background: #444347;
  color: inherit;
  font: 15px/24px PlusJakartaSans_SemiBold, sans-serif;
  cursor: pointer;
}
#preference-center [type="submit"] { background: #8251ec; }
#preference-center header button { flex: none; width: 44px; min-height: 44px; margin: -10px; background: none; }
#preference-center header button::before { content: "✕"; }
#preference-center :focus-visible { outline: 2px solid #fff; outline-offset: 2px; }
`
