import type { IDtoMapper } from '#core/records/IDtoMapper';

/** A mapper names its model and fills it; a subclass that only edits the result overrides `convertObject`. */
export abstract class DtoMapper<S, M> implements IDtoMapper<S, M> {
  protected abstract readonly modelType: new () => M;

  convertObject(source: S): M {
    const model = new this.modelType();
    this.map(source, model);
    return model;
  }

  abstract map(source: S, model: M): void;
}
