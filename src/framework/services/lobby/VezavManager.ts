import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { Signal } from '#core/signals/Signal';
import { type GameSubType, LOBBY_ROOM_ID } from '../../api/lobby/GameSubType';
import type { GetGamesInfoResponse } from '../../api/lobby/GetGamesInfoResponse';
import { RoomType } from '../../enums/RoomType';
import { VersionChecker } from '../../util/VersionChecker';
import { IGameSession } from '../session/IGameSession';
import { UserChangedEvent } from '../session/sessionEvents';
import { GameInfoData, GamesInfoReceivedEvent } from './GameInfoData';

/** A machine's id or its entry. */
type Machine = number | GameSubType;

/** The catalogue of machines, and what the player may do with each. */
export class VezavManager {
  private readonly gameSession = inject(IGameSession);
  private readonly deviceInfo = inject(IVarnicaDeviceInfo);
  private readonly versions = new VersionChecker();
  private readonly listening = listens(
    this,
    on(GamesInfoReceivedEvent, ({ gamesInfo }) => this.setGamesInfo(gamesInfo.response)),
    on(UserChangedEvent, this.endAllAutoOpening),
  );
  private readonly autoOpened = new Set<number>();
  private response: GetGamesInfoResponse | undefined;
  private byId = new Map<number, GameSubType>();

  readonly gamesChanged = new Signal();
  /** They stand in the server's order. */
  games: readonly GameSubType[] = [];

  setGamesInfo(response: GetGamesInfoResponse) {
    if (response === this.response) return;
    this.response = response;
    this.games = new GameInfoData(response).subGames;
    this.byId = new Map(this.games.map((game) => [game.gameSubTypeId, game]));
    this.gamesChanged.emit();
  }

  getGameInfo(machineId: number): GameSubType | undefined {
    return this.byId.get(machineId);
  }

  getRoomIdForGame(machineId: number): number {
    return this.getGameInfo(machineId)?.roomId ?? LOBBY_ROOM_ID;
  }

  /** The player's level is too low. */
  isLocked(machine: Machine): boolean {
    return (this.find(machine)?.levelTypeId ?? 0) > this.gameSession.currentLevel;
  }

  /** It is closed for now, alone or with its family. */
  isUnderMaintenance(machine: Machine): boolean {
    const game = this.find(machine);
    if (!game) return false;
    return game.maintenanceMode || !!this.response?.games?.find(({ id }) => id === game.gameTypeId)?.maintenanceMode;
  }

  /** Released, open and unlocked. */
  isAvailable(machine: Machine): boolean {
    const game = this.find(machine);
    return !!game && !game.upcomming && !this.isUnderMaintenance(game) && !this.isLocked(game);
  }

  needApplicationUpdate(machine: Machine): boolean {
    const needed = this.find(machine)?.minAppVersion;
    return !!needed && !this.versions.checkVersion(needed, this.deviceInfo.applicationVersion);
  }

  /** It is in the catalogue, and this version of the client can run it. */
  isGameSupported(machine: Machine): boolean {
    return !!this.find(machine) && !this.needApplicationUpdate(machine);
  }

  showInContests(machine: Machine): boolean {
    const game = this.find(machine);
    return !!game && !game.developerMode && game.roomType !== RoomType.AdventureQuest;
  }

  /** For a machine that the player waits for; one that downloads in the background must not open by itself. */
  allowAutoOpenAfterDownload(machineId: number) {
    this.autoOpened.add(machineId);
  }

  /** The player was told that the machine does not come. */
  endAutoOpenAfterDownload(machineId: number) {
    this.autoOpened.delete(machineId);
  }

  /** The player has opened a machine. Those that were asked for before must not take him out of the next lobby. */
  endAllAutoOpening() {
    this.autoOpened.clear();
  }

  isAllowedToAutoOpenAfterDownload(machineId: number): boolean {
    return this.autoOpened.has(machineId) && this.isAvailable(machineId);
  }

  private find(machine: Machine) {
    return typeof machine === 'number' ? this.getGameInfo(machine) : machine;
  }
}
export { VezavManager as IVezavManager };
