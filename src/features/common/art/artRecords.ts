import { string } from '#core/records/fields';

// Each field holds one item of a feature's dynamic art, which as a rule is the address of a picture.

export class AlbumCoverArt {
  constructor(
    public background = string(),
    public headerBackground = string(),
    public albumCover = string(),
    public logo = string(),
  ) {}
}
