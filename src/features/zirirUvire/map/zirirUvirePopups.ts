import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { formatComposite } from '#engine/text/numericPattern';
import { VezavTypeExtensions } from '#framework/util/VezavTypeExtensions';
import { injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import type { ZirirUvireWalkthroughParams } from '../data/zirirUvireModels';
import { ZirirUvireExceptionHandler } from '../data/zirirUvireServices';
import { extraBoardUncovered, zirirUvireTutorial, zirirUvireWalkthrough } from '../ZirirUvire.scene';

class ZirirUvireTutorialUiControl extends ui(PopupV3Layout, zirirUvireTutorial) {}
export class ZirirUvireTutorialController extends howToPlay({ view: ZirirUvireTutorialUiControl, pages: 3 }) {}

class ZirirUvireWalkthroughUiControl extends ui(PopupV3Layout, zirirUvireWalkthrough, { okClicked: 'okBtn' }) {}

/** Tells a new player what the whole map pays, and until when. */
export class ZirirUvireWalkthroughController extends popup({
  view: ZirirUvireWalkthroughUiControl,
  errors: ZirirUvireExceptionHandler,
}) {
  private readonly icons = injectIconBuilder(IPlainIconFactory);

  constructor(private readonly parameters: ZirirUvireWalkthroughParams) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view, parameters } = this;
    const { rewardsHolder, timeText } = view.nodes;
    const left = (parameters.time?.getTime() ?? Date.now()) - Date.now();
    timeText.text = formatComposite(timeText.text, VezavTypeExtensions.toGrammarWord(left, true));
    view.okClicked.add(view.dismiss, view);
    await this.icons.buildIconsAsync(rewardsHolder, parameters.rewards);
  }
}

export class ExtraBoardUncoveredPopupUiControl extends ui(PopupV3Layout, extraBoardUncovered, { okClicked: 'okBtn' }) {}

/** Announces the secret safe. */
export class ZirirUvireModalPopupController extends popup({
  view: ExtraBoardUncoveredPopupUiControl,
  errors: ZirirUvireExceptionHandler,
}) {
  protected override async onInitializeAsync() {
    this.view.popup_Show();
    this.view.okClicked.add(this.view.dismiss, this.view);
  }
}
