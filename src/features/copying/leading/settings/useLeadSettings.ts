import { useState } from 'react';
import type { LeaderProfile } from '@/data/copying/leaders';
import { changingLeadSettings, type LeadSettings } from '@/data/copying/leading';
import { sendAndTell } from '@/views/sending';
import { useReloadCopying } from '../../useReloadCopying';

/** Answers whether it is certain to be done. */
export type ChangeSettings = (settings: LeadSettings) => Promise<boolean>;

/**
 * Each setting acts at once. Until the exchange has answered, the wanted one is shown; then whatever
 * holds.
 */
export function useLeadSettings(own: LeaderProfile) {
  const reload = useReloadCopying();
  const [wanted, setWanted] = useState<LeadSettings>({});

  const change: ChangeSettings = async (settings) => {
    setWanted((others) => ({ ...others, ...settings }));
    const outcome = await sendAndTell(changingLeadSettings(settings));
    const wantedSince = ([name, value]: [string, unknown]) =>
      value !== settings[name as keyof LeadSettings];
    void (outcome ? reload() : Promise.resolve())
      .catch(() => {})
      .then(() => setWanted((all) => Object.fromEntries(Object.entries(all).filter(wantedSince))));
    return outcome?.kind === 'placed';
  };
  return { shown: { ...own, ...wanted }, change };
}
