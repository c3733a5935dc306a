import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import type { FreeSpinsEndPopupData } from '../../core/messages/freeSpinsMessages';
import type { FeaturePopupClass } from '../popups/FeaturePopup';
import type { PopupViewClass } from '../popups/FeaturePopupLayout';
import type { StartFreeSpinsPopupDto } from './freeSpinsData';
import {
  FreeSpinsEndPopupController,
  FreeSpinsEndPopupControllerBase,
  FreeSpinsReTriggerPopupController,
  FreeSpinsStartPopupController,
  FreeSpinsStartReTriggerPopupControllerDecorator,
  IFreeSpinsEndPopupController,
  IFreeSpinsReTriggerPopupController,
  IFreeSpinsStartPopupController,
  StartFreeSpinsPopupControllerBase,
} from './freeSpinsPopups';
import { FreeSpinsPopup, type FreeSpinsPopupView } from './freeSpinsViews';

// Dont use in new machines, its only for backward compatibility to old structure. Use SeparatePopups structure instead.

export class LegacyFreeSpinsStartPopupController extends StartFreeSpinsPopupControllerBase {
  constructor(data: StartFreeSpinsPopupDto, view: PopupViewClass<FreeSpinsPopupView> = FreeSpinsPopup) {
    super(data, view);
  }
}

export class LegacyStartFreeSpinPopup extends LegacyFreeSpinsStartPopupController {
  protected override setPopupShowState() {
    this.view.showAdditionalFreeSpinsState();
  }
}

export class LegacyFreeSpinsEndPopupController extends FreeSpinsEndPopupControllerBase {
  constructor(data: FreeSpinsEndPopupData, view: PopupViewClass<FreeSpinsPopupView> = FreeSpinsPopup) {
    super(data, view);
  }
}

export class LegacyFreeSpinsReTriggerPopupController extends FreeSpinsReTriggerPopupController {
  constructor(controllerClass: FeaturePopupClass<StartFreeSpinsPopupDto> = LegacyStartFreeSpinPopup) {
    super(controllerClass);
  }
}

/** It is loaded after `FreeSpinPopupsCommonModule`. */
export class LegacyFreeSpinsPopupsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LegacyFreeSpinsReTriggerPopupController).as(IFreeSpinsReTriggerPopupController);
    builder.registerType(FreeSpinsStartPopupController, LegacyFreeSpinsStartPopupController);
    builder.registerType(FreeSpinsStartReTriggerPopupControllerDecorator).as(IFreeSpinsStartPopupController);
    builder
      .registerType(FreeSpinsEndPopupController, LegacyFreeSpinsEndPopupController)
      .as(IFreeSpinsEndPopupController);
  }
}
