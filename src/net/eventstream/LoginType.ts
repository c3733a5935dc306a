/** The kind of a start of the client. */
export enum LoginType {
  NewInstall,
  NewVersion,
  Regular,
}
