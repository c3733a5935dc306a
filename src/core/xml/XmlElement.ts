/** An element of an XML document, with its attributes and child elements. Text between the tags is not kept. */
export class XmlElement {
  readonly attributes = new XmlAttributes();
  readonly children: XmlElement[] = [];

  constructor(readonly name: string) {}

  /** Returns the children of that name, or all of them when it is left out. */
  elements(name?: string): XmlElement[] {
    return this.children.filter((child) => name === undefined || child.name === name);
  }

  /** Returns all elements below this one, in document order. */
  descendants(): XmlElement[] {
    return this.children.flatMap((child) => [child, ...child.descendants()]);
  }

  getElementsByName(name: string): XmlElement[] {
    return this.descendants().filter((element) => element.name === name);
  }
}

export class XmlAttributes extends Map<string, string> {
  remove(name: string) {
    this.delete(name);
  }
}
