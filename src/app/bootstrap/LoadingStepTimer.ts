export enum LoadingStep {
  ContainerBuild,
}

/** Keeps how many milliseconds the steps of the client's start took. */
export class LoadingStepTimer {
  private readonly timings = new Map<LoadingStep, number>();

  trackLoadingStepTime(step: LoadingStep, { timing }: { readonly timing: number }) {
    this.timings.set(step, timing);
  }
}
export { LoadingStepTimer as ILoadingStepTimer };
