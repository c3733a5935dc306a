/** A piece of the state that a node's drawing inherits from its ancestors. */
export abstract class AbstractModel {
  /** The slot of this kind of model in a model collection. */
  abstract get intType(): number;
}

/** The models that apply to a node, one slot for each kind, handed down the tree during the update. */
export type ModelCollection = (AbstractModel | undefined)[];

export interface ModelKind<T extends AbstractModel> {
  readonly INT_TYPE: number;
  readonly prototype: T;
}

export function findModel<T extends AbstractModel>(models: Readonly<ModelCollection>, kind: ModelKind<T>) {
  return models[kind.INT_TYPE] as T | undefined;
}
