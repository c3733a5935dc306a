/** One row of the inbox. */
export interface IInboxEntity {
  /** Tells the row from the others of its class, also when its record was read anew. */
  readonly id: number | string;
  /** The player has acted on it. */
  isAppliedByUser: boolean;

  equals(other: IInboxEntity | undefined): boolean;
  /** Rows of one class stand together, by their ids. */
  compareTo(other: IInboxEntity): number;
}
