export interface IRewardUpdater<Key, View, Data> {
  update(views: ReadonlyMap<Key, View>, data: Data, shortTexts: boolean): void;
}
export interface IAsyncRewardUpdater<Key, View, First, Second> {
  updateAsync(
    views: ReadonlyMap<Key, View>,
    first: First,
    second: Second,
    shortTexts: boolean,
    duration: number,
  ): Promise<void>;
}

/** Keeps the views of a screen's rewards, for updaters that know how to refresh them. */
export class RewardViewsHolder<Holder, Reward, Key, View> {
  private readonly views = new Map<Key, View>();

  constructor(
    readonly holder: Holder,
    readonly rewards: readonly Reward[],
    private readonly shortTexts: boolean,
  ) {}

  add(key: Key, view: View) {
    this.views.set(key, view);
  }

  updateReward<Data>(Updater: new () => IRewardUpdater<Key, View, Data>, data: Data) {
    new Updater().update(this.views, data, this.shortTexts);
  }

  updateRewardAsync<First, Second>(
    Updater: new () => IAsyncRewardUpdater<Key, View, First, Second>,
    first: First,
    second: Second,
    duration = 900,
  ) {
    return new Updater().updateAsync(this.views, first, second, this.shortTexts, duration);
  }
}
