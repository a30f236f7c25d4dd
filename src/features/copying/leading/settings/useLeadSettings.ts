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
export function useLeadSettings(own: LeaderProfile) {
  const reload = useReloadCopying();
  const [wanted, setWanted] = useState<LeadSettings>({});

  const change: ChangeSettings = async (settings) => {
    setWanted((others) => ({ ...others, ...settings }));
    const outcome = await sendAndShowOutcome(changeLeadSettingsAction(settings));
    const wantedSince = ([name, value]: [string, unknown]) =>
      value !== settings[name as keyof LeadSettings];
    void (outcome ? reload() : Promise.resolve())
      .catch(() => {})
      .then(() => setWanted((all) => Object.fromEntries(Object.entries(all).filter(wantedSince))));
    return outcome?.kind === 'placed';
  };
  return { shown: { ...own, ...wanted }, change };
}
