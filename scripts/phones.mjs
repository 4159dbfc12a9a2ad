// npm run phones                    checks the phone apps without a phone: all journeys, and the native builds
// npm run phones -- gate            runs one journey; their names are in `e2e/phones/journeys/index.ts`
// npm run phones -- roam ios 1 50   lets random viewers use the app: see `e2e/phones/roam/main.ts`
import { buildPhoneBundles, journeys, phoneChecks } from '../e2e/phones/steps.mjs'
import { runSteps } from './run.mjs'
import { installPackages } from './setup.mjs'

installPackages()
await buildPhoneBundles()
const [name, ...args] = process.argv.slice(2)
if (name === 'roam') console.log(args)
else await runSteps(name ? journeys(name, ...args) : phoneChecks)
