import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { SceneUiControlBase } from '../ui/controls/SceneUiControlBase';

export interface ILobbyUiControl {
  /** What is put on the page. */
  readonly container: ContainerNode;
  dispose(): void;
}

/** The base of what stands on the pages of the lobby. */
export abstract class LobbyUiControl extends SceneUiControlBase implements ILobbyUiControl {
  abstract readonly container: ContainerNode;
}
