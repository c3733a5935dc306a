import type { Type, ValueOf } from '#core/records/fields';
import type { UniformResponse } from './UniformResponse';

/** Both give nothing where the server sent nothing, and fail with `InvalidResponseException`. */
export interface IResponseSerializer {
  deserialize<T extends Type>(type: T, text: string): ValueOf<T> | undefined;
}
export type BodyReader = <T extends Type>(type: T) => ValueOf<T> | undefined;

/** Knows how one server words its answers. */
export interface IServerCommunicator {
  readonly serverType: string;
  /** Reads an answer with a success status. */
  processResponse<T extends Type>(type: T, body: string, serializer: IResponseSerializer): UniformResponse<ValueOf<T>>;
  /** Reads an answer with an error status. Throws `InvalidResponseException` when no error code can be found. */
  processErrorResponse<T extends Type>(type: T, readBody: BodyReader, statusCode?: number): UniformResponse<ValueOf<T>>;
}
