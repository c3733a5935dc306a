import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { NoResponseException } from '#net/http/httpErrors';
import type { HttpRequest } from '#net/http/HttpRequest';
import { RpcCallResult } from '#net/http/rpc/RpcCallResult';
import { ServerType } from '../../enums/ServerType';
import { INetworkStatusSink } from './INetworkStatusSink';

export type SendOperation = () => Promise<RpcCallResult>;

/** Wraps the sending of every request. The processor that was registered first sees the outcome first. */
export interface IRequestProcessor {
  process(send: SendOperation, request: HttpRequest): Promise<RpcCallResult>;
}
export const IRequestProcessor = service<IRequestProcessor>('IRequestProcessor');

/** It reports nothing, because the event stream's own requests pass through here too. */
export class AnalyticsRequestProcessor implements IRequestProcessor {
  process(send: SendOperation) {
    return send();
  }
}

/** Learns from every call whether the servers can be reached. It never rejects; a failure stays in the result. */
export class NetworkStatusRequestProcessor implements IRequestProcessor {
  private readonly networkStatusMonitor = inject.optional(INetworkStatusSink);

  async process(send: SendOperation) {
    let result: RpcCallResult | undefined;
    try {
      result = await send();
      result.ensureSuccess();
      this.networkStatusMonitor?.setConnected(true);
      return result;
    } catch (error) {
      // Content blockers swallow analytics on a network that works.
      const isAnalytics = result?.rpcAddress.communicator?.serverType === ServerType.EventStream;
      if (error instanceof NoResponseException && !isAnalytics) this.networkStatusMonitor?.setConnected(false);
      return result ?? RpcCallResult.createFailedDummy(error);
    }
  }
}
