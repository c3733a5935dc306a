export const DEFAULT_FONT_SIZE = 24;

/** The name under which a scene asks for the page's own sans-serif font: "sans-bold-18". */
export const pageFontName = (size: number, bold = false) => `sans${bold ? '-bold' : ''}-${Math.round(size)}`;

/** Fonts tend to tell size and weight in their names, so one without a file is replaced by something like it. */
export function parseFontName(name: string): { size: number; bold: boolean } {
  const size = Number(/(\d+)\D*$/.exec(name)?.[1]);
  return { size: size >= 4 && size <= 512 ? size : DEFAULT_FONT_SIZE, bold: /bold/i.test(name) };
}
