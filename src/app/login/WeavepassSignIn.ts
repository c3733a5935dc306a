import { inject } from '#core/di/inject';
import { ExternalApi } from '#core/host/ExternalApi';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import { CredentialType } from '#framework/enums/CredentialType';
import { StoredUserInfo } from '#framework/services/settings/UserSettings';
import { ExternalUserAuthenticator } from '#net/accounts/authenticators';
import {
  WeavepassException,
  WeavepassExitCodeException,
  WeavepassUserCanceledException,
} from '#net/accounts/weavepass';
import type { AccountUserInfo, IAccountSignIn } from './AuthenticationUserContext';

interface PageAnswer {
  readonly access_token: string;
  readonly wpid?: unknown;
}

/** Signs in through the page that the phone shell opens over the game. */
export class WeavepassSignIn implements IAccountSignIn {
  private readonly host = inject(ExternalApi);

  async signInAsync(token?: CancellationToken): Promise<AccountUserInfo> {
    const { access_token, wpid } = await withCancellation(this.openPageAsync(), token);
    return {
      authenticator: new ExternalUserAuthenticator(CredentialType[CredentialType.Weavepass], access_token),
      user: Object.assign(new StoredUserInfo(), {
        id: typeof wpid === 'string' || typeof wpid === 'number' ? `${wpid}` : undefined,
      }),
    };
  }

  private async openPageAsync(): Promise<PageAnswer> {
    const options = { clientId: this.host.getVar('wpClientId') };
    const page = this.host.tryCall<Promise<PageAnswer> | undefined>('weavepass.Sdk.authenticate', [options], undefined);
    if (!page) throw new WeavepassException('This host has no sign-in page');
    return page.catch((failure: { code?: unknown; description?: unknown } | null | undefined) => {
      const { code, description } = failure ?? {};
      const words = typeof description === 'string' ? description : '';
      if (code === 'USER_CANCELED') throw new WeavepassUserCanceledException(words);
      if (typeof code === 'string') throw new WeavepassExitCodeException(code, words);
      throw new WeavepassException('The sign-in page has given no account', failure);
    });
  }
}
