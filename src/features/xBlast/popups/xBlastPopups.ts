import type { UiController } from '#app/ui/controllers/UiController';
import type { ViewSettings } from '#app/ui/controllers/ViewController';
import { ui } from '#app/ui/controls/ui';
import { Popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { ButtonNode } from '#engine/nodes/ButtonNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { CloseFeatureEvent } from '../../common/barGames/barMessages';
import { XBlastExceptionHandler } from '../XBlastExceptionHandler';
import { goAgainPopup, goNextBoardPopup, losePopup, rushGoNextBoardPopup, welcomePopup } from './XBlastPopups.scene';

/** What the player chose, where it was more than to go on. */
export enum XBlastChoice {
  Buy,
  Spin,
}

interface XBlastPopupParameters {
  readonly lines: readonly string[];
}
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

/** Shows lines of text, and closes with the choice that the pressed button stands for. */
export abstract class XBlastBoardCompletedPopupBase extends PopupV3Layout<XBlastChoice | undefined> {
  initContent(lines: readonly string[]) {
    const nodes = this.nodes as { linesText: TextRendererNode } & Partial<Record<keyof typeof choices, ButtonNode>>;
    nodes.linesText.text = lines.join('\n');
    for (const [id, choice] of Object.entries(choices))
      nodes[id as keyof typeof choices]?.clicked.add(() => this.close(choice), this);
  }
}
const choices = { okBtn: undefined, closeBtn: undefined, buyBtn: XBlastChoice.Buy, spinBtn: XBlastChoice.Spin };

export class XBlastWelcomePopup extends ui(XBlastBoardCompletedPopupBase, welcomePopup) {}
export class XBlastGameGoNextBoardPopup extends ui(XBlastBoardCompletedPopupBase, goNextBoardPopup) {}
export class XBlastRushGoNextBoardPopup extends ui(XBlastBoardCompletedPopupBase, rushGoNextBoardPopup) {}
export class XBlastLosePopup extends ui(XBlastBoardCompletedPopupBase, losePopup, { spinClick: 'spinBtn' }) {}
export class XBlastGoAgainPopup extends ui(XBlastBoardCompletedPopupBase, goAgainPopup) {
  initLogo(logo: ContainerNode) {
    this.nodes.logoHolder.setSingleChild(logo);
  }
}

export abstract class XBlastPopupControllerBase<
  V extends XBlastBoardCompletedPopupBase,
  P extends XBlastPopupParameters,
> extends Popup<V> {
  constructor(
    view: ViewSettings<V>['view'],
    protected readonly parameters: P,
  ) {
    super({ view, errors: XBlastExceptionHandler });
  }
  protected override async onInitializeAsync() {
    this.view.initContent(this.parameters.lines);
  }
}

type LinesController<P> = new (parameters: P) => UiController<XBlastChoice | undefined>;
const linesPopup = (
  view: ViewSettings<XBlastBoardCompletedPopupBase>['view'],
): LinesController<XBlastPopupParameters> =>
  class extends XBlastPopupControllerBase<XBlastBoardCompletedPopupBase, XBlastPopupParameters> {
    constructor(parameters: XBlastPopupParameters) {
      super(view, parameters);
    }
  };

export class XBlastWelcomePopupController extends linesPopup(XBlastWelcomePopup) {}
export class XBlastGoNextBoardPopupController extends linesPopup(XBlastGameGoNextBoardPopup) {}
export class XBlastRushGoNextBoardPopupController extends linesPopup(XBlastRushGoNextBoardPopup) {}

export class XBlastGoAgainPopupController extends XBlastPopupControllerBase<
  XBlastGoAgainPopup,
  XBlastGoAgainPopupParameters
> {
  constructor(parameters: XBlastGoAgainPopupParameters) {
    super(XBlastGoAgainPopup, parameters);
  }
  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    this.view.initLogo(this.parameters.logoNode);
  }
}

export abstract class XBlastLosePopupControllerBase extends XBlastPopupControllerBase<
  XBlastLosePopup,
  XBlastLosePopupParams
> {
  constructor(parameters: XBlastLosePopupParams) {
    super(XBlastLosePopup, parameters);
  }
}
export class XBlastPicksLosePopupController extends XBlastLosePopupControllerBase {}
export class XBlastLosePopupController extends XBlastLosePopupControllerBase {
  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    if (this.parameters.isPaymentPageEnable) return;
    this.view.buyBtn_Dis();
    this.view.spinClick.add(() => this.bubbleEvent(new CloseFeatureEvent()), this);
  }
}
