import { ControllerHostStage } from '../../stages/ControllerHostStage';
import type { StageParams } from '../../stages/params/StageParams';
import { SettingsPopupController } from './SettingsPopupController';
import type { SettingsPopupResult } from './SettingsPopupResult';

export class OptionsStage extends ControllerHostStage<StageParams, SettingsPopupResult> {
  protected readonly controller = SettingsPopupController;
}
