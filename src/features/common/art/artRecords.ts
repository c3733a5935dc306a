import { string } from '#core/records/fields';

// Each field holds one item of a feature's dynamic art, which as a rule is the address of a picture.

export class TitledPopupArt {
  constructor(
    public title = string(),
    public infoButton = string(),
    public closeButton = string(),
  ) {}
}

export class SeasonIntroArt {
  constructor(
    public tutorial = string(),
    public newSeasonBackground = string(),
    public newSeasonText = string(),
  ) {}
}

export class AlbumCoverArt {
  constructor(
    public background = string(),
    public headerBackground = string(),
    public albumCover = string(),
    public logo = string(),
  ) {}
}

export class NewItemIconArt {
  constructor(
    public background = string(),
    public newItemIcon = string(),
    public boosterIcon = string(),
  ) {}
}

export class PromptPopupBackgrounds {
  constructor(
    public promptBackground = string(),
    public acknowledgementBackground = string(),
    public confirmationBackground = string(),
  ) {}
}
