/** Names the nodes of an icon in the icons scene and in the sounds scene. */
export class IconNamePattern {
  constructor(
    readonly staticIconPattern: string,
    readonly animatedIconPattern: string,
  ) {}

  getName(iconId: number, animated: boolean) {
    return `${animated ? this.animatedIconPattern : this.staticIconPattern}${iconId}`;
  }

  getSoundName(iconId: number) {
    return `${this.staticIconPattern}${iconId}_sound`;
  }
}

export class DefaultIconNameConvention extends IconNamePattern {}
