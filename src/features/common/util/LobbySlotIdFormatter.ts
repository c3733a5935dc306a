export class LobbySlotIdFormatter {
  static getLobbySlotIdInCorrectFormat(id: string): string {
    return id && id.padStart(3, '0');
  }
}
