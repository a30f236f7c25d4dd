/*
 * Opens a sheet that introduces the earn products and switches the assets page to their tab if the
 * user accepts. The hook's effect checks the stored flag, waits, then hands the announcement to
 * the introduction queue. The flag is kept per user, so a change of account runs the check again.
 */
import { PiggyBank } from 'lucide-react';
import { useEffect } from 'react';
import { queueIntroduction } from '@/navigation';
import { readStoredFlag, writeStoredFlag } from '@/platform/storage';
import { useUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { selectAssetsTab } from './selectedAssetsTab';

const DELAY_MS = 1000;

async function showEarnAnnouncement() {
  const wantsToSee = await openSheet<true>({
    title: l10nTranslate('assets_newEarnFeatureTitle'),
    content: () => (
      <div className="flex flex-col items-center gap-6 py-8">
        <span className="grid size-32 place-items-center rounded-full bg-accent/12 text-accent">
          <Icon icon={PiggyBank} size={64} />
        </span>
        <p className="text-center font-bold text-16">
          {l10nTranslate('assets_newEarnFeatureContent')}
        </p>
      </div>
    ),
    footer: (close) => (
      <Button label={l10nTranslate('assets_tryItNow')} onClick={() => close(true)} />
    ),
  });
  if (wantsToSee) selectAssetsTab('earn');
}

/** Announces earn products to each user once, a second after the assets page has opened. */
export function useEarnAnnouncement(hasEarn: boolean) {
  const uid = useUser()?.id;
  useEffect(() => {
    // The stored flag is true, or missing, until the user has seen the announcement.
    const key = `AssetFeatureEnable_AssetScreenTabTypes.earn_${uid}`;
    if (!hasEarn || !uid || !readStoredFlag(key, true)) return;
    let hasLeft = false;
    const announce = async () => {
      // Clearing the timer can't take back an announcement that is already queued. Returning
      // before the flag is written leaves it for a later visit.
      if (hasLeft) return;
      await showEarnAnnouncement();
      // Written whether or not the user accepted, but only after the sheet has closed.
      writeStoredFlag(key, false);
    };
    const timer = setTimeout(() => void queueIntroduction(announce), DELAY_MS);
    return () => {
      hasLeft = true;
      clearTimeout(timer);
    };
  }, [hasEarn, uid]);
}
