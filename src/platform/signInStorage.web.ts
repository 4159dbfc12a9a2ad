export { browserLocalPersistence as signInStorage } from 'firebase/auth'
