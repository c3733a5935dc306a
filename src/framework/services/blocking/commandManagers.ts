import { inject } from '#core/di/inject';
import { BlockingActionCommandType } from '../../enums/BlockingActionCommandType';
import type { BlockingActionCommand, BlockingActionResult } from './BlockingActionCommand';
import {
  BlockingActionCommandManagerType,
  type CommandReleased,
  IBlockingActionCommandManager,
} from './IBlockingActionCommandManager';

export abstract class BaseBlockingActionCommandManager implements IBlockingActionCommandManager {
  abstract readonly managerType: BlockingActionCommandManagerType;
  private released: CommandReleased | undefined;

  initialize(released: CommandReleased) {
    this.released = released;
  }

  abstract processCommands(commands: readonly BlockingActionCommand[]): BlockingActionCommand[];

  onCommandReleased(command: BlockingActionCommand, result: BlockingActionResult) {
    this.released?.(command, result);
  }
}

export class OrderBySourceCommandManager extends BaseBlockingActionCommandManager {
  readonly managerType = BlockingActionCommandManagerType.OrderBySource;

  processCommands(commands: readonly BlockingActionCommand[]): BlockingActionCommand[] {
    return [...commands].sort((one, other) => one.commandParams.source - other.commandParams.source);
  }
}

const news: ReadonlySet<BlockingActionCommandType> = new Set([
  BlockingActionCommandType.Cashback_ShowActivationPopup,
  BlockingActionCommandType.Contests_WelcomePopup,
  BlockingActionCommandType.EmailCollector_RegistrationPopup,
  BlockingActionCommandType.InApp_Popup,
  BlockingActionCommandType.PersonalOffer_Popup,
  BlockingActionCommandType.RateUs_Popup,
  BlockingActionCommandType.RollingOfferPP,
  BlockingActionCommandType.Tournaments_WelcomePopup,
  BlockingActionCommandType.Vurevid_WelcomePopup,
]);

export const isNews = ({ commandParams }: BlockingActionCommand) => news.has(commandParams.commandType);

/** Offers, questions and welcomes let pass what the player has won. */
export class NewsLastCommandManager extends BaseBlockingActionCommandManager {
  readonly managerType = BlockingActionCommandManagerType.NewsLast;

  processCommands(commands: readonly BlockingActionCommand[]): BlockingActionCommand[] {
    return [...commands.filter((one) => !isNews(one)), ...commands.filter(isNews)];
  }
}

/** Brings the registered managers to one queue. */
export class BlockingActionsCommandInjector {
  readonly managers = inject.all(IBlockingActionCommandManager);
}
