/** Makes a model of the client from a record of the server. */
export interface IDtoMapper<S, M> {
  /** Creates a new model and fills it with `map`. */
  convertObject(source: S): M;
  map(source: S, model: M): void;
}
