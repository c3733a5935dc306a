import { ui } from '#app/ui/controls/ui';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { CloseFeatureEvent } from '../../common/barGames/barMessages';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { XBlastExceptionHandler as errors } from '../XBlastExceptionHandler';
import { goAgainPopup, goNextBoardPopup, losePopup, rushGoNextBoardPopup, welcomePopup } from './XBlastPopups.scene';

export class XBlastBoardCompletedPopupParameters {
  constructor(readonly lines: readonly string[]) {}
}
export class XBlastGoAgainPopupParameters {
  constructor(
    readonly lines: readonly string[],
    readonly logoNode: ContainerNode,
  ) {}
}
export class XBlastLosePopupParams {
  constructor(
    readonly lines: readonly string[],
    readonly isPaymentPageEnable = true,
  ) {}
}

export class XBlastWelcomePopup extends ui(MessagePopup, welcomePopup) {}
export class XBlastGameGoNextBoardPopup extends ui(MessagePopup, goNextBoardPopup) {}
export class XBlastRushGoNextBoardPopup extends ui(MessagePopup, rushGoNextBoardPopup) {}
export class XBlastLosePopup extends ui(MessagePopup, losePopup, { spinClick: 'spinBtn' }) {}
export class XBlastGoAgainPopup extends ui(MessagePopup, goAgainPopup) {
  initLogo(logo: ContainerNode) {
    this.nodes.logoHolder.setSingleChild(logo);
  }
}

export class XBlastWelcomePopupController extends messagePopup({ view: XBlastWelcomePopup, errors }) {}
export class XBlastGoNextBoardPopupController extends messagePopup({ view: XBlastGameGoNextBoardPopup, errors }) {}
export class XBlastRushGoNextBoardPopupController extends messagePopup({ view: XBlastRushGoNextBoardPopup, errors }) {}

export class XBlastGoAgainPopupController extends messagePopup<XBlastGoAgainPopup, XBlastGoAgainPopupParameters>({
  view: XBlastGoAgainPopup,
  errors,
}) {
  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    this.view.initLogo(this.parameters.logoNode);
  }
}

export abstract class XBlastLosePopupControllerBase extends messagePopup<XBlastLosePopup, XBlastLosePopupParams>({
  view: XBlastLosePopup,
  errors,
}) {}
export class XBlastPicksLosePopupController extends XBlastLosePopupControllerBase {}
export class XBlastLosePopupController extends XBlastLosePopupControllerBase {
  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    if (this.parameters.isPaymentPageEnable) return;
    this.view.buyBtn_Dis();
    this.view.spinClick.add(() => this.bubbleEvent(new CloseFeatureEvent()), this);
  }
}
