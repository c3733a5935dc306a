import { MINUTE, SECOND } from '#core/dates';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { delay } from '#core/tasks/tasks';
import type { ICorewellAuthService } from '../client/ICorewellAuthService';
import { KeyedValueStore } from '../tools/KeyedValueStore';
import { type TransportsSettings, TransportType } from '../transport/transportSettings';
import { type MatchingApi, MatchingApiException, type MatchingParameters } from './MatchingApi';

/** Renews the endpoint by a matching request. A session that was refused is offered again only once a minute. */
export class MatchingAuthService implements ICorewellAuthService {
  readonly transportsSettings: TransportsSettings = new KeyedValueStore();
  private refusal: { readonly session: string; readonly holdsUntil: number } | undefined;

  constructor(
    private readonly api: Pick<MatchingApi, 'matchingAsync'>,
    private readonly url: string,
    private readonly getParams: () => Promise<MatchingParameters>,
  ) {}

  async prolongSession(_endpoint: string, token?: CancellationToken): Promise<string> {
    const parameters = await this.waitForValidSessionAsync(token);
    try {
      const { endpoint, polling } = await this.api.matchingAsync(this.url, parameters, token);
      this.transportsSettings.setValue(TransportType.HTTP_LONG_POLLING, { address: polling });
      return endpoint;
    } catch (error) {
      if (error instanceof MatchingApiException && error.isUnauthorized) {
        this.refusal = { session: sessionIn(parameters), holdsUntil: Date.now() + MINUTE };
      }
      throw error;
    }
  }

  private async waitForValidSessionAsync(token?: CancellationToken): Promise<MatchingParameters> {
    for (;;) {
      const parameters = await this.getParams();
      if (this.refusal?.session !== sessionIn(parameters) || Date.now() >= this.refusal.holdsUntil) return parameters;
      await delay(SECOND, token);
    }
  }
}

const sessionIn = (parameters: MatchingParameters) => JSON.stringify([...parameters]);
