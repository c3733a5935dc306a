/** How much of its clip a media element has. The phone shell's elements lack the page's constants. */
export const ReadyState = { Metadata: 1, CurrentData: 2, FutureData: 3, EnoughData: 4 } as const;

/** Phones ignore the volume of an element, but obey `muted`. */
export function setElementVolume(element: HTMLMediaElement, volume: number) {
  element.volume = Math.min(volume, 1);
  element.muted = volume === 0;
}

export function describeMediaError(
  kind: 'AudioElement' | 'VideoElement',
  source: string | undefined,
  error: unknown,
  parts: readonly string[] = ['id', 'message'],
) {
  const values = (error ?? {}) as Partial<Record<string, string | number>>;
  const details = parts.filter((part) => values[part] !== undefined).map((part) => `${part}: ${values[part]}`);
  return `${kind} \`${source}\` contains an error: ${details.join(', ')}`;
}
