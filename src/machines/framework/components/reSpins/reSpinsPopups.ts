import { service } from '#core/di/service';
import type { PathValue } from '#engine/scene/contract';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { FeaturePopup } from '../popups/FeaturePopup';
import { PopupClosingStructureType, type PopupViewClass } from '../popups/FeaturePopupLayout';
import { type IPopupOpener, popupOpener } from '../popups/PopupOpener';
import { workerOn } from '../workers/workerOn';
import {
  type EndReSpinPopupDto,
  IEndReSpinPopupDataProvider,
  IStartReSpinPopupDataProvider,
  type StartReSpinPopupDto,
} from './reSpinsData';
import {
  type EndRespinsPopup,
  ReSpinsEndPopupView,
  ReSpinsStartPopupView,
  type ReSpinsStartPopupViewBase,
} from './reSpinsViews';

export interface IStartReSpinPopupController extends IPopupOpener {}
export const IStartReSpinPopupController = service<IStartReSpinPopupController>('IStartReSpinPopupController');
export interface IEndReSpinPopupController extends IPopupOpener {}
export const IEndReSpinPopupController = service<IEndReSpinPopupController>('IEndReSpinPopupController');

const { AutoClose, ButtonClose } = PopupClosingStructureType;

export class SingleStructureReSpinsStartPopupAutoButtonCloseController extends FeaturePopup<ReSpinsStartPopupViewBase> {
  constructor(
    protected readonly reSpinPopupDto: StartReSpinPopupDto,
    view: PopupViewClass<ReSpinsStartPopupViewBase> = ReSpinsStartPopupView,
    pathValues?: readonly PathValue[],
  ) {
    super(view, pathValues);
  }

  protected customizePopup(popup: ReSpinsStartPopupViewBase) {
    popup.init(this.reSpinPopupDto.currentReSpinsCount, this.reSpinPopupDto.maxReSpinsCount);
  }
}
export class SingleStructureReSpinsStartPopupAutoCloseController extends SingleStructureReSpinsStartPopupAutoButtonCloseController {
  protected override readonly closingType = AutoClose;
}
export class SingleStructureReSpinsStartPopupButtonCloseController extends SingleStructureReSpinsStartPopupAutoButtonCloseController {
  protected override readonly closingType = ButtonClose;
}

/** Shows the state "mode_" with the id of the mode. */
export class SingleStructureReSpinsStartPopupAutoButtonCloseControllerWithModes extends SingleStructureReSpinsStartPopupAutoButtonCloseController {
  protected override customizePopup(popup: ReSpinsStartPopupViewBase) {
    super.customizePopup(popup);
    popup.showCustomState(`mode_${this.reSpinPopupDto.reSpinsModeId}`);
  }
}
export class SingleStructureReSpinsStartPopupAutoCloseControllerWithModes extends SingleStructureReSpinsStartPopupAutoButtonCloseControllerWithModes {
  protected override readonly closingType = AutoClose;
}
export class SingleStructureReSpinsStartPopupButtonCloseControllerWithModes extends SingleStructureReSpinsStartPopupAutoButtonCloseControllerWithModes {
  protected override readonly closingType = ButtonClose;
}

export class SingleStructureReSpinsEndPopupAutoButtonCloseController extends FeaturePopup<EndRespinsPopup> {
  constructor(
    protected readonly reSpinPopupDto: EndReSpinPopupDto,
    view: PopupViewClass<EndRespinsPopup> = ReSpinsEndPopupView,
    pathValues?: readonly PathValue[],
  ) {
    super(view, pathValues);
  }

  protected customizePopup(popup: EndRespinsPopup) {
    popup.init(this.reSpinPopupDto.winAmount);
  }
}
export class SingleStructureReSpinsEndPopupAutoCloseController extends SingleStructureReSpinsEndPopupAutoButtonCloseController {
  protected override readonly closingType = AutoClose;
}
export class SingleStructureReSpinsEndPopupButtonCloseController extends SingleStructureReSpinsEndPopupAutoButtonCloseController {
  protected override readonly closingType = ButtonClose;
}

const { MachineReSpinsStartPopup, MachineReSpinsEndPopup } = BlockingActionCommandType;

/** `builder.registerType(ReSpinsStartPopupController, Slot349StartController).as(IStartReSpinPopupController)` */
export class ReSpinsStartPopupController extends popupOpener<StartReSpinPopupDto>(
  MachineReSpinsStartPopup,
  IStartReSpinPopupDataProvider,
  SingleStructureReSpinsStartPopupAutoButtonCloseController,
) {}
export class ReSpinsEndPopupController extends popupOpener<EndReSpinPopupDto>(
  MachineReSpinsEndPopup,
  IEndReSpinPopupDataProvider,
  SingleStructureReSpinsEndPopupAutoButtonCloseController,
) {}

export class TriggerReSpinsPopupWorker extends workerOn(IStartReSpinPopupController, (popup, token) =>
  popup.showPopupAsync(token),
) {}
export class EndReSpinsPopupWorker extends workerOn(IEndReSpinPopupController, (popup, token) =>
  popup.showPopupAsync(token),
) {}
