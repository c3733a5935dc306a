/** Makes a model of the client from a record of the server. */
export interface IDtoMapper<S, M> {
  /** A new model, filled by `map`. */
  convertObject(source: S): M;
  map(source: S, model: M): void;
}
