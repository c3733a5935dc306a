import type { StageParams } from '../../stages/params/StageParams';
import { PopupStage } from '../../stages/PopupStage';
import { SettingsPopupController } from './SettingsPopupController';
import type { SettingsPopupResult } from './SettingsPopupResult';

export class OptionsStage extends PopupStage<StageParams, SettingsPopupResult> {
  protected readonly controller = SettingsPopupController;
}
