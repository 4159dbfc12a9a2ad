import { useReducer } from 'react'

export type SignInView = 'choice' | 'login' | 'forget' | 'forget_completed'

export interface ViewStack {
  active: SignInView
  /** The views that back navigation returns to. A view that is opened again isn't added a second time. */
  visited: SignInView[]
}

export function changeView({ active, visited }: ViewStack, action: SignInView | 'back'): ViewStack {
  if (action !== 'back') {
    return { active: action, visited: visited.includes(action) ? visited : [...visited, action] }
  }
  const rest = visited.slice(0, -1)
  return { active: rest.at(-1) ?? active, visited: rest.length > 0 ? rest : visited }
}

export function useAuthSectionsViewStack({ defaultKey }: { defaultKey: SignInView }) {
  const [{ active }, change] = useReducer(changeView, { active: defaultKey, visited: [defaultKey] })
  return { view: active, setView: change as (view: SignInView) => void, goBack: () => change('back') }
}
