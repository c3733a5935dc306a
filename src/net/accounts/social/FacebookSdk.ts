import { inject } from '#core/di/inject';
import { withTimeout } from '#core/tasks/tasks';
import { FacebookException } from './facebookErrors';
import { FacebookSettings } from './FacebookSettings';
import { DefaultSocialNetworkTrackingController } from './networkTracking';

export interface AuthResponse {
  readonly accessToken: string;
  /** Seconds from now. */
  readonly expiresIn?: number;
  /** Seconds since 1970. */
  readonly data_access_expiration_time?: number;
}
export interface LoginInfo {
  readonly authResponse?: AuthResponse | null;
}
export type GraphParameters = Readonly<Record<string, unknown>>;

/** What the client calls of the script that the page loads as `FB`. */
export interface PageSdk {
  login(done: (info: LoginInfo) => void, options: { scope: string; auth_type?: string }): void;
  logout(done: () => void): void;
  getAuthResponse(): AuthResponse | null;
  api(path: string, parameters: GraphParameters, done: (answer?: { error?: { message?: string } }) => void): void;
  ui(parameters: GraphParameters, done: (result?: GraphParameters) => void): void;
  setDataProcessingOptions?(options: readonly string[], country?: number, state?: number): void;
}

/** The page's SDK with tasks in place of callbacks. The script may load at any moment, or never. */
export class FacebookSdk {
  private readonly settings = inject(FacebookSettings);
  private readonly tracking = inject(DefaultSocialNetworkTrackingController);

  constructor(private readonly find = () => (globalThis as { FB?: PageSdk }).FB) {}

  get isLoaded() {
    return !!this.find();
  }

  get loginInfo(): LoginInfo {
    return { authResponse: this.find()?.getAuthResponse() };
  }

  /** Ends whatever the player decides. `asksAgain` also asks for what they have declined before. */
  loginAsync(permissions: readonly string[], asksAgain = false) {
    const options = { scope: permissions.join(','), ...(asksAgain && { auth_type: 'rerequest' }) };
    return new Promise<LoginInfo>((done) => this.loaded().login(done, options));
  }

  logoutAsync() {
    return withTimeout(new Promise<void>((done) => this.loaded().logout(done)), this.settings.responseTimeout);
  }

  dialogAsync(parameters: GraphParameters) {
    return new Promise<GraphParameters | undefined>((done) => this.loaded().ui(parameters, done));
  }

  async apiAsync<T>(path: string, parameters: GraphParameters = {}): Promise<T> {
    const asking = new Promise<{ error?: { message?: string } } | undefined>((done) =>
      this.loaded().api(path, parameters, done),
    );
    const answer = await withTimeout(asking, this.settings.responseTimeout);
    if (!answer || answer.error) {
      throw new FacebookException(`${path} failed: ${answer?.error?.message ?? 'no answer'}`);
    }
    return answer as T;
  }

  private loaded(): PageSdk {
    const sdk = this.find();
    if (!sdk) throw new FacebookException('The Facebook SDK is not loaded');
    this.tracking.limitTracking(sdk);
    return sdk;
  }
}
