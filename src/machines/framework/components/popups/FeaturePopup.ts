import type { UiController } from '#app/ui/controllers/UiController';
import type { UiControlClass } from '#app/ui/controls/IUiControlFactory';
import { Popup } from '#app/ui/popups/Popup';
import { inject } from '#core/di/inject';
import type { PathValue } from '#engine/scene/contract';
import { lockForPopup } from '../../core/messages/lockForPopup';
import { ISlotUiControlFactory } from '../../screen/controls/ISlotUiControlFactory';
import { ExtraWinAmount } from '../../wins/extraWins/ExtraWinAmount';
import {
  PopupClosingStructureType,
  type PopupViewClass,
  type UntypedPopupLayout,
  featureShowing,
} from './FeaturePopupLayout';

/** The base of the controllers of feature popups. It holds the machine's controls while the popup is open. */
export abstract class FeaturePopup<V extends UntypedPopupLayout> extends Popup<V> {
  protected readonly closingType: PopupClosingStructureType = PopupClosingStructureType.AutoCloseWithButton;

  private readonly slotControls = inject(ISlotUiControlFactory);
  private readonly extraWin = inject.lazy(ExtraWinAmount);

  /** `pathValues` fill the braces of the view's path. */
  constructor(
    private readonly viewClass: PopupViewClass<V>,
    private readonly pathValues?: readonly PathValue[],
  ) {
    super({ view: viewClass });
  }

  protected override createUiControlAsync() {
    const { viewClass, pathValues, disposeToken: token } = this;
    if (!pathValues) return super.createUiControlAsync();
    return this.slotControls.createAndInitializeAsync(viewClass as UiControlClass<V>, { token, pathValues });
  }

  /** Fills the view before the player sees it. */
  protected abstract customizePopup(popup: V): void;

  protected override async onInitializeAsync() {
    this.view.setClosing(this.closingType);
    this.customizePopup(this.view);
    if (this.view.toldWin) this.extraWin().leaveOut(this.view.toldWin);
  }

  protected override createShowingProcessors() {
    return featureShowing(this.view);
  }

  protected override async onStartAsync() {
    using _ = lockForPopup(this.events);
    return await super.onStartAsync();
  }
}

export type FeaturePopupClass<Data> = new (data: Data) => UiController<any>;

/** Returns the controller class with another way of closing. */
export const closingBy = <Data>(
  closingType: PopupClosingStructureType,
  type: FeaturePopupClass<Data>,
): FeaturePopupClass<Data> =>
  class extends type {
    readonly closingType = closingType;
  };
