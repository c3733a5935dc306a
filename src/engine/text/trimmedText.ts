const colorTags = /\p{Cc}#(?:[\da-f]{2}){0,4}/giu;

/** Makes what other people wrote fit one line, without colours, line breaks and other control characters. */
export function trimmedText(text: string | undefined, length: number) {
  const letters = Array.from(
    (text ?? '')
      .slice(0, 8 * length)
      .replace(colorTags, '')
      .replace(/[\p{C}\s]+/gu, ' ')
      .trim(),
  );
  return letters.length > length ? `${letters.slice(0, length - 3).join('')}...` : letters.join('');
}
