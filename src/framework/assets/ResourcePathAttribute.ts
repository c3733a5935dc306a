/** Where the scene of a control lies. */
export abstract class ResourcePathAttribute {
  /** Returns the path for a control that is created with these values. */
  abstract getPath(values: readonly unknown[]): string;
}
