import { phoneBundles, phones } from '../e2e/phones/steps.mjs'
import { runSteps } from './run.mjs'
import { installPackages } from './setup.mjs'

installPackages()
await runSteps([phoneBundles])
await runSteps([phones])
