/** Where the scene builder describes what it builds, for a debugger. The client keeps none of it. */
export class ActionDescriptionRegistry {
  static setDescription(_action: object, _description: unknown) {}
  static setOutputDescription(_output: object, _description: unknown) {}

  static getDescription(_action: object): unknown {
    return undefined;
  }

  static getOutputDescription(_output: object): unknown {
    return undefined;
  }
}
