import { createStore } from 'zustand/vanilla';
import { showInTurn } from '@/navigation';
import { APP_BUILD_NUMBER } from '@/platform/config';
import {
  readIntSetting,
  readStoredJson,
  writeIntSetting,
  writeStoredJson,
} from '@/platform/storage';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { type AppVersion, fetchVersion, readVersion } from './AppVersion';
import { UpdateDialog } from './UpdateDialog';

const PUT_OFF = 'APP_UPGRADE_NOT_SHOW_AGAIN_KEY';
const NEWEST_SEEN = 'APP_UPGRADE_NEW_VERSION_KEY';
/** With its texts, for a start at which the exchange can't be asked. */
const LAST_ANNOUNCED = 'APP_UPGRADE_LAST_ANNOUNCED_KEY';

/** At the start, what the user has put off isn't offered again; in the settings it is. */
type Trigger = 'appStart' | 'settings';

interface UpdateCheck {
  readonly runningFor: Trigger | null;
  readonly hasNewVersion: boolean;
}

export const updateCheck = createStore<UpdateCheck>(() => ({
  runningFor: null,
  hasNewVersion: false,
}));

async function findNewVersion(): Promise<AppVersion | null> {
  const version = await fetchVersion();
  if (version && version.build > APP_BUILD_NUMBER) {
    writeIntSetting(NEWEST_SEEN, version.build);
    // That one has to be taken only the exchange itself can say.
    writeStoredJson(LAST_ANNOUNCED, { ...version, forceUpdate: false });
  }
  const newest = version?.build ?? readIntSetting(NEWEST_SEEN, 0);
  const hasNewVersion = newest > APP_BUILD_NUMBER;
  updateCheck.setState({ runningFor: null, hasNewVersion });
  if (!hasNewVersion) return null;
  return version ?? readStoredJson<AppVersion | null>(LAST_ANNOUNCED, readVersion, null);
}

/**
 * Asks the exchange for the newest version and offers it where it is due. Answers, when the offer
 * is closed, whether this version can no longer be used.
 */
export async function offerUpdate(trigger: Trigger): Promise<boolean> {
  if (updateCheck.getState().runningFor === trigger) return false;
  updateCheck.setState({ runningFor: trigger });
  const version = await findNewVersion();
  if (!version) return false;
  const isPutOff = trigger === 'appStart' && version.build <= readIntSetting(PUT_OFF, 0);
  if (isPutOff && !version.forceUpdate) return false;

  const isTaken = await showInTurn(() =>
    openOverlay<true>((control) => <UpdateDialog {...control} version={version} />, {
      aboveAllPages: true,
    }),
  );
  if (!isTaken && trigger === 'appStart') writeIntSetting(PUT_OFF, version.build);
  return version.forceUpdate;
}
