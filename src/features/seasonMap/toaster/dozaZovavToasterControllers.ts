import { ViewController } from '#app/ui/controllers/ViewController';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { delay } from '#core/tasks/tasks';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { GameOrientation } from '#framework/util/GameOrientation';
import { injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';
import type { DozaZovavSettings } from '../data/dozaZovavArt';
import { DozaZovavExceptionHandler } from '../data/DozaZovavExceptionHandler';
import type { DozaZovavLevelUpInfo } from '../data/dozaZovavModels';
import { DozaZovavToasterUiControl } from './DozaZovavToasterUiControl';

export class DozaZovavToasterParams {
  constructor(
    readonly dozaZovavLevelUpInfo: DozaZovavLevelUpInfo,
    readonly dozaZovavSettings: DozaZovavSettings,
    readonly gameOrientation = GameOrientation.Landscape,
    /** The coins of the level, which the server has paid. */
    readonly levelCoins = 0,
  ) {}
}

const shownTime = 2500;
const number = TypeExtensions.toCommaSeparatedString;

/** The base of the toasters. Each shows for a moment and leaves. */
export abstract class DozaZovavToasterController extends ViewController<DozaZovavToasterUiControl> {
  private readonly icons = injectIconBuilder(IPlainIconFactory);

  constructor(protected readonly parameters: DozaZovavToasterParams) {
    super({ view: DozaZovavToasterUiControl, errors: DozaZovavExceptionHandler });
  }

  protected abstract readonly title: string;
  protected abstract readonly message: string;

  async showToasterAsync(token?: CancellationToken) {
    const { view, parameters } = this;
    view.tell(this.title, this.message);
    await view.showAsync(parameters.dozaZovavLevelUpInfo.progress, token);
    await delay(shownTime, token);
    await view.appearStates_Hide_Async(token);
  }

  protected override async onInitializeAsync() {
    const { milestone } = this.parameters.dozaZovavLevelUpInfo;
    if (!milestone?.rewards) return;
    const { Small } = BenefitIconSize;
    await this.icons.buildIconsAsync(this.view.nodes.rewardsHolder, milestone.rewards, {
      size: Small,
      maxCount: 2,
      token: this.disposeToken,
    });
  }
}

/** The way to the next prize, or the prize that the level has brought. */
export class DozaZovavLevelUpToasterController extends DozaZovavToasterController {
  protected get title() {
    const { dozaZovavLevelUpInfo: info, levelCoins } = this.parameters;
    return levelCoins ? `Level ${number(info.level)}: +${number(levelCoins)}` : `Level ${number(info.level)}`;
  }

  protected get message() {
    const { level, progress, milestone } = this.parameters.dozaZovavLevelUpInfo;
    if (progress >= 1) return 'A prize of the season is yours!';
    if (!milestone) return 'Every level counts!';
    const left = milestone.level - level;
    return `${left} more level${left === 1 ? '' : 's'} to the next prize`;
  }
}
/** The prize of a milestone that was reached without a new level. */
export class DozaZovavMilestoneToasterController extends DozaZovavLevelUpToasterController {
  protected override get title() {
    return 'Prize reached!';
  }
}
/** Leads a player who has not seen the map to it. */
export class DozaZovavWalkthroughToasterController extends DozaZovavToasterController {
  protected readonly title = 'Season map';
  protected readonly message = 'Set sail! The map waits in the lobby';
}
