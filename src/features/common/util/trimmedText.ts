/** Makes what other people wrote fit one line. Colour tags begin with a control character, so none is left. */
export function trimmedText(text: string | undefined, length: number) {
  const letters = Array.from(
    (text ?? '')
      .slice(0, 8 * length)
      .replace(/[\p{C}\s]+/gu, ' ')
      .trim(),
  );
  return letters.length > length ? `${letters.slice(0, length - 3).join('')}...` : letters.join('');
}
