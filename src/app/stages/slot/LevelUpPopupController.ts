import type { Handle } from '#core/tasks/Handle';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { ui } from '../../ui/controls/ui';
import { popup } from '../../ui/popups/Popup';
import { PopupV3Layout } from '../../ui/popups/PopupV3Layout';
import { NavigationSettings } from '../../ui/screen/NavigationSettings';
import { levelUpPopup } from './LevelUp.scene';

export class LevelUpPopup extends ui(PopupV3Layout<void>, levelUpPopup, { continueClicked: 'continueBtn' }) {
  override readonly navigationSettings = new NavigationSettings(true);
  // It closes by itself, so that auto spins go on.
  readonly autoCloseTime = 5000;
  readonly isCloseByTouch = false;
}

/** Tells the new level and its reward, which the server has paid already and which joins the shown balance now. */
export class LevelUpPopupController extends popup({ view: LevelUpPopup }) {
  constructor(
    private readonly level: number,
    private readonly reward: number,
    private readonly keptBack: Handle,
  ) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view } = this;
    view.nodes.level.text = `${this.level}`;
    view.nodes.reward.text = TypeExtensions.toCommaSeparatedString(this.reward);
    view.onOpened.add(() => this.keptBack.dispose(), this);
    view.continueClicked.add(view.dismiss, view);
  }
}
