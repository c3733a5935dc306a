import { expect, test } from 'vitest';
import { redact } from '#core/logging/redact';
import { ParlixUrlProvider } from './ParlixUrlProvider';

const chat = new ParlixUrlProvider({
  baseUrl: 'https://page.test/chat',
  studioId: 'one two',
  language: 'en',
  hostUrl: 'https://chat.test/v1',
  webSocketHost: 'wss://live.test/a?b=c',
  fileUploadHost: 'files.test',
  queryParams: new Map([['skin', 'gold']]),
});

test('the chat address holds its parameters in order, and no value adds or cuts one', () => {
  const url = chat.getBaseUrlWithQuery({ userId: 7, sessionId: 'hush-1' }, new Map([['skin', 'a&user=8#+']]), 'hush-2');
  expect(url.replace(/&rnd=[\d.e-]+$/, '')).toBe(
    'https://page.test/chat/?user=7&session=hush-1&pass=hush-2&studio=one%20two&locale=en&host=chat.test' +
      '&webSocketHost=wss://live.test/a?b=c&fileUploadHost=files.test&skin=gold&skin=a%26user=8%23%2B',
  );
  expect(redact(url)).not.toContain('hush');
});
