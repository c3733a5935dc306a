export class Strings {
  /** The product is rounded as a double on purpose: the segments of installed clients rest on these values. */
  static getHashCode(text: string): number {
    let hash = 2166136261 | 0;
    for (let index = 0; index < text.length; index++) hash = (hash * 16777619) ^ text.charCodeAt(index);
    return hash;
  }
}
