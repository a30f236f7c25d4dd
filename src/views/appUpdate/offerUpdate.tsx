import { createStore } from 'zustand/vanilla';
import { queuePrompt } from '@/navigation';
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

const DISMISSED_BUILD_KEY = 'APP_UPGRADE_NOT_SHOW_AGAIN_KEY';
const NEWEST_BUILD_KEY = 'APP_UPGRADE_NEW_VERSION_KEY';
/** The latest `AppVersion`, to offer it even if the exchange can't be reached. */
const LAST_VERSION_KEY = 'APP_UPGRADE_LAST_ANNOUNCED_KEY';

/**
 * What starts the check. An update that the user has dismissed is offered again in the settings,
 * but not at start-up.
 */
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
    writeIntSetting(NEWEST_BUILD_KEY, version.build);
    // Only a current response of the exchange can make an update mandatory.
    writeStoredJson(LAST_VERSION_KEY, { ...version, forceUpdate: false });
  }
  const newest = version?.build ?? readIntSetting(NEWEST_BUILD_KEY, 0);
  const hasNewVersion = newest > APP_BUILD_NUMBER;
  updateCheck.setState({ runningFor: null, hasNewVersion });
  if (!hasNewVersion) return null;
  return version ?? readStoredJson<AppVersion | null>(LAST_VERSION_KEY, readVersion, null);
}

/**
 * Checks for a new version, and offers it to the user if necessary. Resolves when the offer is
 * closed: to true if the installed version can no longer be used.
 */
export async function offerUpdate(trigger: Trigger): Promise<boolean> {
  if (updateCheck.getState().runningFor === trigger) return false;
  updateCheck.setState({ runningFor: trigger });
  const version = await findNewVersion();
  if (!version) return false;
  const isDismissed =
    trigger === 'appStart' && version.build <= readIntSetting(DISMISSED_BUILD_KEY, 0);
  if (isDismissed && !version.forceUpdate) return false;

  const isAccepted = await queuePrompt(() =>
    openOverlay<true>((control) => <UpdateDialog {...control} version={version} />, {
      aboveAllPages: true,
    }),
  );
  if (!isAccepted && trigger === 'appStart') writeIntSetting(DISMISSED_BUILD_KEY, version.build);
  return version.forceUpdate;
}
