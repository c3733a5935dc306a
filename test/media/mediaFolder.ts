import type { Game } from '#engine/scene/Game';

/** Any folder that has a placeholder package. */
export const folder = 'Sounds/Buttons';

/**
 * The address of a file beside this one, as seen from the folder. The discs are orange for 0.4 s and blue for 0.6 s,
 * with a soft rim and a faint upper left quarter; "stream" has these colours and a tone.
 */
export const file = (name: string) => `../../../../test/media/${name}`;

/** Has the folder's manifest list these entries. */
export function listAssets({ platform: { transport } }: Game, assets: readonly object[]) {
  const download = transport.downloadAsync.bind(transport);
  transport.downloadAsync = (url, ...rest) =>
    url.includes('package-html5.json')
      ? Promise.resolve({ status: 200, data: JSON.stringify({ assets }) as never })
      : download(url, ...rest);
}

export async function untilAsync(isDone: () => unknown, meanwhile = () => {}) {
  for (const end = Date.now() + 20_000; !isDone(); meanwhile()) {
    if (Date.now() > end) throw new Error(`never came true: ${String(isDone)}`);
    await new Promise((resolve) => setTimeout(resolve, 10));
  }
}
