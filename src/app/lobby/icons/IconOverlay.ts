import type { AbstractNode } from '#engine/nodes/AbstractNode';

/** What may stand over the art of a machine's icon. */
export enum IconOverlay {
  Loading,
  DownloadIcon,
  Crafting,
  LockTitle,
  Album,
  ComingSoon,
  Maintenance,
  Jackpot,
}

/** Holds one node for each overlay; a node that is replaced or removed is disposed. */
export interface IOverlayHolder {
  addOverlay(overlay: IconOverlay, node: AbstractNode): void;
  removeOverlay(overlay: IconOverlay): void;
}
