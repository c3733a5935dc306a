import { service } from '#core/di/service';
import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import type { ControlNode } from '#engine/nodes/ControlNode';

/** The pictures and sounds of a machine's icons. All cells that show an icon share its node. */
export interface IIconModel {
  /** The number of variants of the icon; 0 for an unknown one. */
  iconCount(iconId: number): number;
  icon(iconId: number, animated: boolean, variant?: number): ControlNode | undefined;
  getIconSound(iconId: number): SoundPlayer | undefined;
}
export const IIconModel = service<IIconModel>('IIconModel');

export interface IMultiIconModel {
  /** They stand in the order of the engine indexes. */
  readonly iconModels: readonly IIconModel[];
}
export const IMultiIconModel = service<IMultiIconModel>('IMultiIconModel');
