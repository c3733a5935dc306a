import type { SceneUiControlBase } from '../controls/SceneUiControlBase';

/** What a touch on the tooltip itself does. */
export enum CloseTooltipType {
  /** The tooltip stays open. */
  None,
  /** The tooltip closes, and the touch goes on to what lies beneath. */
  Close,
  /** The tooltip closes and swallows the touch. */
  CloseAndHandleClick,
}

/** The content that a shared tooltip shows. */
export abstract class TooltipStateBase<V extends SceneUiControlBase = SceneUiControlBase> {
  readonly needAutoClose: boolean = true;
  readonly closeOnTooltipClickType: CloseTooltipType = CloseTooltipType.Close;

  /** Makes the control; the tooltip disposes it when other content comes. */
  abstract initializeSceneAsync(): Promise<V>;
  initializeDataInTooltip(_scene: V) {}
  abstract showStateAsync(scene: V): Promise<void>;
  abstract hideState(scene: V): void;
  dispose() {}
}
