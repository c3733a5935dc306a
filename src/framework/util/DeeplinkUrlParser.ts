import { Logger } from '#core/logging/Logger';

const log = new Logger('DeeplinkUrlParser');

export class DeeplinkUrlParser {
  /** The empty text when the address has no such parameter or cannot be read. */
  static tryGetParameterByName(url: string | undefined, key: string): string {
    if (!url) return '';
    try {
      return parseQuery(url).get(key) ?? '';
    } catch (error) {
      log.error(`Can't get ${key} key from url: ${url}`, error);
      return '';
    }
  }
}

// By hand, since the script engine of the phones has no URL classes.
function parseQuery(url: string): Map<string, string> {
  const query = /^[^?#]*\?([^#]*)/.exec(url)?.[1] ?? '';
  const decode = (text: string) => decodeURIComponent(text.replaceAll('+', ' '));
  return new Map(
    query.split('&').map((pair) => {
      const [name = '', ...value] = pair.split('=');
      return [decode(name), decode(value.join('='))];
    }),
  );
}
