import { Exception } from '#core/errors';

export class DynamicAssetNotLoadedException extends Exception {}

/** A JSON item lacks a group or a field. */
export class ParseErrorJsonItemException extends Exception {
  constructor(
    public assetItem: string,
    public assetItemGroup: string,
    /** None when the whole group is missing. */
    public assetItemName: string | undefined,
    message: string,
  ) {
    super(message);
  }
}
