import { Debug } from '#core/logging/Debug';
import { LogManager } from '#core/logging/LogManager';
import { PrintLevel } from '#core/logging/PrintLevel';

// A failed test shows what went wrong before it, not every step.
Debug.setFilter(PrintLevel.ASSERT | PrintLevel.ERROR | PrintLevel.WARNING);
if (LogManager.DEFAULT === LogManager.NULL_LOG_MANAGER) LogManager.init();
