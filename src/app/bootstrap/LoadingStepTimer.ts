export enum LoadingStep {
  ContainerBuild,
}

/** Keeps how many milliseconds the steps of the client's start took. */
export class LoadingStepTimer {
  private readonly timings = new Map<LoadingStep, number>();

  trackLoadingStepTime(step: LoadingStep, { timing }: { readonly timing: number }) {
    this.timings.set(step, timing);
  }

  getContainerBuildTime(): number {
    return this.timings.get(LoadingStep.ContainerBuild) ?? 0;
  }
}
export { LoadingStepTimer as ILoadingStepTimer };
