/** Where the scene of a control lies. */
export abstract class ResourcePathAttribute {
  /** As it was declared, with its braces. */
  abstract getBasePath(): string;
  /** For a control that is created with these values. */
  abstract getPath(values: readonly unknown[]): string;
}
