import { useState } from 'react';
import type { LeaderProfile } from '@/data/copying/leaders';
import { changeLeadSettingsAction, type LeadSettings } from '@/data/copying/leading';
import { sendAndShowOutcome } from '@/views/sending';
import { useReloadCopying } from '../../useReloadCopying';

/** Resolves to whether the exchange has confirmed the change. */
export type ChangeSettings = (settings: LeadSettings) => Promise<boolean>;

/**
 * Saves each setting as soon as it is changed. Shows the new value while the request is pending,
 * then the saved one.
 */
export function useLeadSettings(ownProfile: LeaderProfile) {
  const reload = useReloadCopying();
  const [pendingSettings, setPendingSettings] = useState<LeadSettings>({});

  const change: ChangeSettings = async (settings) => {
    setPendingSettings((others) => ({ ...others, ...settings }));
    const outcome = await sendAndShowOutcome(changeLeadSettingsAction(settings));
    const isChangedSince = ([name, value]: [string, unknown]) =>
      value !== settings[name as keyof LeadSettings];
    // Then show the saved settings, except for those that the user has changed again meanwhile.
    void (outcome ? reload() : Promise.resolve())
      .catch(() => {})
      .then(() =>
        setPendingSettings((all) => Object.fromEntries(Object.entries(all).filter(isChangedSince))),
      );
    return outcome?.kind === 'placed';
  };
  return { profile: { ...ownProfile, ...pendingSettings }, change };
}
