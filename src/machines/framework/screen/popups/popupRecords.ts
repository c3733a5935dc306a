import { enumTools } from '#core/records/enumTools';

export enum PanelState {
  Show,
  Dimmed,
}
export const PanelStateTools = enumTools('PanelState', PanelState);

/** The settings of the popup in which the player chooses after a scatter. */
export class ScatterPopupConfigurationDto {
  scenePath = 'slot/popups/scatter/scene.object';
  isShowFromCenter = true;
  /** It is -1 while it is not set. */
  totalBet = -1;
  buttonCount = 3;
  /** "{0}" stands for the index of a choice. */
  buttonNamePattern = 'item{0}';
  startButtonNamePattern = 'start';
  startButtonDisabledByDefault = true;
}
