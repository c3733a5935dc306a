import { type Chain, PopupPage } from './PopupPage';

interface SignInOptions {
  readonly cachedSession?: Readonly<Record<'access_token' | 'refresh_token' | 'expires_in' | 'wpid', unknown>>;
}

declare const weavepass: { readonly Sdk: { authenticate(options: SignInOptions): Chain }; readonly Storage: object };

class SignInPage extends PopupPage {
  protected readonly name = 'weave-pass';
  protected override readonly postDelay = undefined;

  protected run(initText: string, source: string) {
    let options: SignInOptions;
    try {
      options = JSON.parse(initText) as SignInOptions;
    } catch {
      return this.fail(`ERROR - Could not parse data param from ${source} in weave-pass!`);
    }
    try {
      this.authenticate(options);
    } catch (error) {
      // Without an answer the window would cover the game for good.
      this.fail(`ERROR - Could not start the sign-in in weave-pass! ${String(error)}`);
    }
  }

  private authenticate(options: SignInOptions) {
    const session = options.cachedSession;
    // The page keeps nothing: the session that it knows is the game's.
    Object.assign(weavepass.Storage, {
      getAccessToken: () => session?.access_token,
      getRefreshToken: () => session?.refresh_token,
      getExpiresIn: () => session?.expires_in,
      getWpid: () => session?.wpid,
    });
    const post = (result: unknown) => this.post(result);
    weavepass.Sdk.authenticate(options).then(post).catchError(post);
  }
}

new SignInPage().start();
