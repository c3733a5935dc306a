/*
 * Puts the teams of a race on their lanes and fills in the prizes of the first places. The prizes
 * are loaded once at initialization, whereas the teams are drawn again at each race update. Scores
 * are shown at once and badges follow on their own, with the last badge of each lane remembered to
 * spare needless loading.
 */
import { ViewController } from '#app/ui/controllers/ViewController';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { guardAsync, whenAll } from '#core/tasks/tasks';
import { IVurevidDynamicResourceProvider } from '../data/VurevidDynamicAssets';
import { VurevidRaceUpdatedEvent } from '../data/vurevidMessages';
import { VurevidRaceDataProvider } from '../data/VurevidRaceDataProvider';
import { VurevidExceptionHandler } from '../data/vurevidReporting';
import { IVurevidRewardsReader } from '../data/VurevidRewardsReader';
import { VurevidAssetsItemGroup, VurevidAssetsItemType } from '../data/vurevidTypes';
import { laneCount } from './VurevidLeaderboards.scene';
import { Vurevid2RivalryUiControl, Vurevid2StickyPositionsUiControl } from './vurevidRivalryControls';

/** Shows all teams of the race on their lanes. */
export class Vurevid2RivalryScreenController extends ViewController<Vurevid2RivalryUiControl> {
  override readonly handle = handles(this, on(VurevidRaceUpdatedEvent, this.showTeamsAsync));
  private readonly raceDataProvider = inject(VurevidRaceDataProvider);
  private readonly rewardsReader = inject(IVurevidRewardsReader);
  private readonly resources = this.owns(inject(IVurevidDynamicResourceProvider));
  /**
   * The badge last asked for on each lane, by lane index.
   */
  private readonly badges: string[] = [];

  constructor() {
    super({ view: Vurevid2RivalryUiControl, errors: VurevidExceptionHandler });
  }

  protected override async onInitializeAsync() {
    const where = { parent: this.view.nodes.stickyHolder, token: this.disposeToken };
    // The prizes need the setters of this control, so it is created before both loads start
    // together.
    const prizes = await this.controls.createAndInitializeAsync(Vurevid2StickyPositionsUiControl, where);
    await whenAll([this.showTeamsAsync(), this.showPrizesAsync(prizes)]);
  }

  private async showTeamsAsync() {
    // Teams beyond the last lane are cut off, which keeps each index within the view's lanes.
    const standings = this.raceDataProvider.standings.slice(0, laneCount);
    // Relies on the standings being ordered with the leader first; an empty race gives 0.
    const best = standings[0]?.score ?? 0;
    for (const [index, standing] of standings.entries()) this.view.showTeam(index, standing, best);
    await whenAll(standings.map(({ badge }, index) => this.showBadgeAsync(badge, index)));
  }

  private async showBadgeAsync(badge: string, index: number) {
    if (this.badges[index] === badge) return;
    // Noted before the loading starts, so another update with the same badge does not load it a
    // second time meanwhile.
    this.badges[index] = badge;
    const holder = this.view.badgeHolders[index]!;
    // Takes the former team's badge away, as teams may have changed lanes.
    holder.removeAllChildren();
    const { BADGES } = VurevidAssetsItemType;
    const { VIEW_BADGES } = VurevidAssetsItemGroup;
    // Guarded for each lane, so one failing badge does not reject the `whenAll` of the others.
    await guardAsync(this, 'Could not show the badge of a team', () =>
      this.resources.setAssetImageItemAsync(BADGES, VIEW_BADGES, badge, holder, this.disposeToken),
    );
  }

  /** What the best member of the team gets. */
  private async showPrizesAsync({ setters }: Vurevid2StickyPositionsUiControl) {
    await whenAll(
      setters.map(async (setAmount, index) => {
        // Setter 0 belongs to rank '1', setter 1 to rank '2'. A rank without bundles falls back to
        // id 0.
        const [bundleId = 0] = this.raceDataProvider.rewardBundleIds.get(String(index + 1)) ?? [];
        // A bundle that is not found, or has no amount of coins, is shown as 0.
        setAmount((await this.rewardsReader.getBundleRewardsAsync(bundleId))?.getCoinsAmountExt() ?? 0);
      }),
    );
  }
}
