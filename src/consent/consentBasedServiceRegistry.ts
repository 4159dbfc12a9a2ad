/** An outside service that may only track viewers with their consent. */
export type ConsentGatedService = {
  setTrackingEnabled(enabled: boolean): void
  init?(): Promise<void>
  /**
   * Only for Branch, the deep link service: true once it has reported which link opened the app, or that no link did.
   */
  isFirstOpenCompleted?(): boolean
}

/**
 * `index.ts` registers the services here, because `src/consent` must not import the feature modules that contain them.
 */
class ConsentBasedServiceRegistry {
  private adjustService?: ConsentGatedService
  private branchInitializer?: ConsentGatedService
  private iterableInitializer?: ConsentGatedService

  registerAdjustService(service: ConsentGatedService) {
    this.adjustService = service
  }
  registerBranchInitializer(service: ConsentGatedService) {
    this.branchInitializer = service
  }
  registerIterableInitializer(service: ConsentGatedService) {
    this.iterableInitializer = service
  }

  getAdjustService() {
    return this.adjustService
  }
  getBranchInitializer() {
    return this.branchInitializer
  }
  getIterableInitializer() {
    return this.iterableInitializer
  }
}

export const consentBasedServiceRegistry = new ConsentBasedServiceRegistry()
