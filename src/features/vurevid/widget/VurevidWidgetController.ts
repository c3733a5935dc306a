import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { Vurevid2SocialToasterEvent, VurevidRaceUpdatedEvent } from '../data/vurevidMessages';
import { VurevidRaceDataProvider } from '../data/VurevidRaceDataProvider';
import { Vurevid2ToasterController } from './vurevidToasterControllers';
import { VurevidToasterCooldown } from './VurevidToasterCooldown';
import { VurevidWidgetControllerBase } from './VurevidWidgetControllerBase';
import { Vurevid2WidgetContentUiControl, VurevidWidgetUiControl } from './vurevidWidgetControls';

/** The widget of the second generation, which also tells of the race and of team mates. */
export class VurevidWidgetController extends VurevidWidgetControllerBase {
  override readonly handle = handles(
    this,
    on(VurevidRaceUpdatedEvent, this.handleVurevidRaceUpdatedEvent),
    on(Vurevid2SocialToasterEvent, this.handleVurevid2SocialToasterEvent),
  );
  private readonly vurevidRaceDataProvider = inject(VurevidRaceDataProvider);
  private readonly cooldown = inject(VurevidToasterCooldown);

  constructor() {
    super({
      view: VurevidWidgetUiControl,
      content: Vurevid2WidgetContentUiControl,
      toaster: Vurevid2ToasterController,
    });
  }

  protected override async updateWidgetViewAsync() {
    await super.updateWidgetViewAsync();
    if (this.dataService.isRaceRun) this.updateLegionRank(this.vurevidRaceDataProvider.rank, 0);
  }

  private handleVurevidRaceUpdatedEvent() {
    const { rank, lastRank } = this.vurevidRaceDataProvider;
    this.updateLegionRank(rank, lastRank);
  }

  private updateLegionRank(rank: number, previousRank: number) {
    const { iconUiControl: content, toasterController } = this;
    if (!content || !toasterController || !this.dataService.isRaceRun) return;
    content.setRankForWidget(rank);
    if (rank === previousRank || !rank) return content.rankStates_Default();
    if (!previousRank) return content.rankStates_Intro();
    const isUp = rank < previousRank;
    if (isUp) content.rankStates_Up();
    else content.rankStates_Down();
    this.tell('Rank', (toaster) => {
      if (isUp) return this.cooldown.isRankUpAvailable() && toaster.showRankUp(rank);
      return this.cooldown.isRankDownAvailable() && toaster.showRankDown(rank);
    });
  }

  private handleVurevid2SocialToasterEvent({ userInfo }: Vurevid2SocialToasterEvent) {
    if (!this.widgetUiInitialized) return;
    this.tell('Mate', (toaster) => {
      if (!this.cooldown.isSocialAvailable()) return false;
      return this.runAndForget(toaster.showSocialToaster(userInfo), 'Could not show the team mate');
    });
  }
}
