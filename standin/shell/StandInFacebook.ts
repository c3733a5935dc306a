import type { PageSdk } from '#net/accounts/social/FacebookSdk';

/** Plays Facebook's library in the shell. Its only member may sign in, and the sign-in ends with the application. */
export class StandInFacebook implements PageSdk {
  private token: string | undefined;

  constructor(private readonly signInAsync: () => Promise<string | undefined>) {}

  getAuthResponse() {
    return this.token ? { accessToken: this.token } : null;
  }

  login(done: Parameters<PageSdk['login']>[0]) {
    const take = (token?: string) => {
      this.token = token;
      done({ authResponse: this.getAuthResponse() });
    };
    this.signInAsync().then(take, () => take());
  }

  logout(done: () => void) {
    this.token = undefined;
    done();
  }

  api(path: string, _parameters: unknown, done: Parameters<PageSdk['api']>[2]) {
    const permissions = { data: [{ permission: 'email', status: 'granted' }] };
    const member = { id: '1', name: 'Stand-in player', email: 'player@stand-in.test', permissions };
    const answers: Readonly<Record<string, object>> = { '/me': member, '/me/permissions': permissions };
    done((this.token && answers[path]) || { error: { message: 'nobody is signed in, or the path is not played' } });
  }

  ui(_parameters: unknown, done: () => void) {
    done();
  }
}
