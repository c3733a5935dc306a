import { AbstractModel } from './AbstractModel';

/** The multi-mask program has four units. */
const MAX_MODELS = 4;

/** A node's own model followed by those of the same kind above it. */
export abstract class MultiModel<Model> extends AbstractModel {
  modelsCount = 1;
  /** The entries are valid up to `modelsCount`. */
  protected readonly models: Model[];

  constructor(own: Model) {
    super();
    this.models = [own];
  }

  /** Keeps the own model and lets the other's follow, as many as fit. */
  appendFrom(other: MultiModel<Model> | undefined) {
    this.modelsCount = Math.min(1 + (other?.modelsCount ?? 0), MAX_MODELS);
    for (let index = 1; index < this.modelsCount; index++) this.models[index] = other!.models[index - 1]!;
  }
}
