/** A service that may only track with the viewer's consent. */
export type ConsentGatedService = {
  setTrackingEnabled(enabled: boolean): void
  init?(): Promise<void>
  /** Whether the link service has reported this run's first open. */
  isFirstOpenCompleted?(): boolean
}

/** Through it consent reaches services that stand above it: each registers as its module loads. */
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
