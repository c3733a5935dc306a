import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import { CredentialType } from '#framework/enums/CredentialType';
import { StoredUserInfo } from '#framework/services/settings/UserSettings';
import { FacebookAccessTokenAuthenticator } from '#net/accounts/authenticators';
import { Permissions } from '#net/accounts/social/facebookRecords';
import { WrapperFacebook } from '#net/accounts/social/WrapperFacebook';
import type { AccountUserInfo, IAccountSignIn } from './AuthenticationUserContext';

export class FacebookSignIn implements IAccountSignIn {
  private readonly facebook = inject(WrapperFacebook);

  async signInAsync(token?: CancellationToken): Promise<AccountUserInfo> {
    const { accessToken } = await withCancellation(this.facebook.authenticate([Permissions.EMAIL]), token);
    const { id, name, email, userPicUrl } = await withCancellation(this.facebook.getMe(), token);
    return {
      authenticator: new FacebookAccessTokenAuthenticator(
        CredentialType[CredentialType.SocialNetwork],
        accessToken.token,
      ),
      user: Object.assign(new StoredUserInfo(), { id, name, email, pictureUrl: userPicUrl }),
    };
  }
}
