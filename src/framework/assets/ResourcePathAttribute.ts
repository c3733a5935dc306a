/** Where the scene of a control lies. */
export abstract class ResourcePathAttribute {
  /** Returns the path as it was declared, with its braces. */
  abstract getBasePath(): string;
  /** Returns the path for a control that is created with these values. */
  abstract getPath(values: readonly unknown[]): string;
}
