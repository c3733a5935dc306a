import { int } from '#core/records/fields';
import { get, post, restApi } from '#framework/api/pipeline/restApi';

/** The player's cookies. A push brings the same record after each change. */
export class CookieJar {
  static readonly KEY = 'FortuneCookie.JarChanged';

  cookies = int();
  spinsToNext = int();
}
export class Fortune {
  saying = '';
  coins = 0;
}

export class FortuneCookieApi extends restApi('FortuneCookie', {
  getJarAsync: get('jar', CookieJar),
  crackAsync: post('crack', Fortune, (requestGUID: string) => ({ requestGUID })),
}) {}
