export enum ComponentLifeMode {
  /** Initialised, deinitialised and disposed with its parent. */
  Auto,
  /** Whoever made the node does these; the end of its parent only detaches it. */
  Manual,
}

/** What becomes of a child that is taken out of its parent. */
export enum RemoveMode {
  Remove,
  Dispose,
  Deinitialize,
}

export enum BoundsCalculateOption {
  /** Bounds that were set stay as they are; a node without any gets those of its children. */
  None,
  /** The bounds also take in every child that has some. */
  IncludeNonEmpty,
}

/** The mouse pointer over a node. */
export enum PointerType {
  Arrow,
  Hand,
}
