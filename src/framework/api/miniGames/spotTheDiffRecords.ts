import { int, record } from '#core/records/fields';

export class SpotTheDiffCoordinatesDto {
  coordinateX = 0;
  coordinateY = 0;
  width = 0;
  height = 0;
}

export class SpotTheDiffFindResponse {
  /** Of the difference that was just found. */
  coordinates = record(SpotTheDiffCoordinatesDto);
  foundElements = int();
  isStageFinished = false;
}
