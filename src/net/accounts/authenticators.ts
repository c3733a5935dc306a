import { getPersistentHash } from '#core/hashes';

/** A credential: what one way of signing in has produced. */
export abstract class Authenticator {
  #token: string | undefined; // hidden from whatever prints the record

  constructor(
    public clientType?: string,
    token?: string,
  ) {
    this.#token = token;
  }

  get token() {
    return this.#token;
  }

  set token(token) {
    this.#token = token;
  }

  /** The same in every run. It is stored, so the kinds keep their class names. */
  getPersistentHash(): number {
    const mix = (hash: number, text?: string) =>
      Math.imul(hash, 397) ^ (text === undefined ? 0 : getPersistentHash(text));
    return [this.clientType, this.token].reduce<number>(mix, getPersistentHash(this.constructor.name));
  }

  toString() {
    return `${this.constructor.name} (${this.clientType})`;
  }
}

/** A guest, known by the device alone. */
export class StandaloneUserAuthenticator extends Authenticator {}
export class ExternalUserAuthenticator extends Authenticator {}
export class FacebookAccessTokenAuthenticator extends Authenticator {}
export class FacebookSignedRequestAuthenticator extends Authenticator {}
export class AppleIdToken extends Authenticator {}
export class GoogleIdToken extends Authenticator {}
export class AccountTokenAuthenticator extends Authenticator {}
