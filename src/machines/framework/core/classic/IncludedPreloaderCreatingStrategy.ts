export enum PreloaderCreatingStrategyType {
  /** The preloader is loaded before the machine, from a package of its own. */
  Separate,
  Included,
}

/** Serves a machine that brings its own preloader along. */
export class IncludedPreloaderCreatingStrategy<Preloader> {
  readonly creatingStrategyType = PreloaderCreatingStrategyType.Included;

  constructor(private readonly slotGame: { getPreloader(): Preloader }) {}

  async createAsync() {
    return this.slotGame.getPreloader();
  }
}
