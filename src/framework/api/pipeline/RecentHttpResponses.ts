import { redact } from '#core/logging/redact';
import type { HttpContentResponse } from '#net/http/HttpResponse';

const ignored = ['/staticData', 'auth/index', 'user/checkUpdates'];
const capacity = 2;
const maxShown = 4000;

/** The last answers of the servers, for the debug panel. */
export class RecentHttpResponses {
  private readonly responses: HttpContentResponse<string>[] = [];

  holdResponse(response: HttpContentResponse<string>) {
    if (ignored.some((part) => response.request.url.includes(part))) return;
    if (this.responses.push(response) > capacity) this.responses.shift();
  }

  /** Returns the older of the two stored answers. */
  getLastResponse(): string | undefined {
    return this.responses[0] && textOf(this.responses[0]);
  }

  getLastResponses(): string {
    return this.responses.map(textOf).join('\n');
  }
}

function textOf({ request: { method, url, body }, status, content }: HttpContentResponse<string>) {
  const sent = typeof body === 'string' && body ? ` ${shown(body)}` : '';
  return `Last request: ${method} ${shown(url)}${sent}\nLast response: ${status} ${shown(content)}`;
}
const shown = (text: string) => redact(text.slice(0, maxShown));

/** Gives the debug panel, which stands outside the container, access to the last answers. */
export class HttpResponseHolder {
  static recent: RecentHttpResponses | undefined;

  static getLastResponses(): string {
    return HttpResponseHolder.recent?.getLastResponses() ?? '';
  }
}
