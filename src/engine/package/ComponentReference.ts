/** Names a component of a scene by its node's position and its name. */
export class ComponentReference {
  /** For a moment's use: whoever comes next overwrites it. */
  static readonly scratch = new ComponentReference();

  componentIndex = 0;
  componentName = '';

  static get(componentIndex: number, componentName: string): ComponentReference {
    return Object.assign(new ComponentReference(), { componentIndex, componentName });
  }
}
