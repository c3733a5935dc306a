import type { SceneUiControlBase } from '../../ui/controls/SceneUiControlBase';
import type { IPreloader } from '../IPreloader';
import type { PreLobbyMode } from './PreLobbyMode';
import { StageParams } from './StageParams';
import { LobbyTarget, type StageTarget } from './targets';

export class PreLobbyParams extends StageParams {
  target: StageTarget = new LobbyTarget();
  preloader: IPreloader | undefined;
  /** The screen of an earlier sign-in, which goes on showing. */
  loginScreen: SceneUiControlBase | undefined;
  isReconnecting = false;

  constructor(readonly mode: PreLobbyMode) {
    super();
  }
}
