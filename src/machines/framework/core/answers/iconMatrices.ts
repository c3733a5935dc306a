declare const order: unique symbol;

/** Icon ids as `[reel][line]`, the order in which the reels read them. */
export type ReelIcons = number[][] & { readonly [order]?: 'reels' };
/** Icon ids as `[line][reel]`, the order in which the server sends them. */
export type RowIcons = number[][] & { readonly [order]?: 'rows' };

/** These two say in which order a plain matrix already is. */
export const asReels = (icons: ReelIcons): ReelIcons => icons;
export const asRows = (icons: RowIcons): RowIcons => icons;

export const toReels = (rows: RowIcons): ReelIcons => transpose(rows);
export const toRows = (reels: ReelIcons): RowIcons => transpose(reels);

/** Lists that are shorter than the longest one repeat, as the strip of a reel does. */
function transpose(lists: number[][]): number[][] {
  const length = Math.max(0, ...lists.map((list) => list.length));
  return Array.from({ length }, (_, index) => lists.map((list) => list[index % list.length]!));
}
