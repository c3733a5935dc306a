import { HttpHeaders } from '../HttpHeaders';
import { HttpRequest } from '../HttpRequest';
import { HttpContentResponse, HttpResponse } from '../HttpResponse';
import { RequestPlacement, RpcAddress } from './RpcAddress';
import { UniformResponse } from './UniformResponse';

/** The outcome of one call. Its failure is kept until the owner asks for the result. */
export class RpcCallResult<T = unknown> {
  constructor(
    readonly rpcAddress: RpcAddress,
    /** None when no answer came. */
    readonly httpResponse: HttpContentResponse<string> | undefined,
    private readonly result?: UniformResponse<T>,
    private readonly exception?: unknown,
  ) {}

  static createDummy<T>() {
    return dummy(new UniformResponse<T>());
  }

  static createFailedDummy<T>(exception: unknown) {
    return dummy<T>(undefined, exception);
  }

  ensureSuccess() {
    if (this.exception !== undefined) throw this.exception;
  }

  getResult() {
    this.ensureSuccess();
    return this.result;
  }

  getResultSafe() {
    return this.result;
  }
}

function dummy<T>(result?: UniformResponse<T>, exception?: unknown) {
  const address = new RpcAddress(undefined, 'DummyRpcMethod', RequestPlacement.QUERY_STRING);
  const response = new HttpResponse(HttpRequest.get('DummyUrl'), result ? 200 : 0, new HttpHeaders());
  return new RpcCallResult(address, new HttpContentResponse(response, ''), result, exception);
}
