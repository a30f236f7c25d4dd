import type { LeaderProfile } from '@/data/copying/leaders';
import { dispatchDeepLink } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LeaderPage } from '../leaders/page/LeaderPage';

/** The user's own lead trader page, with a button to go on trading. */
export function OwnLeaderPage({ ownProfile }: { readonly ownProfile: LeaderProfile }) {
  const t = useText();
  return (
    <>
      <div className="flex min-h-0 flex-1 flex-col [--inset-bottom:0px]">
        <LeaderPage profile={ownProfile} />
      </div>
      <div className="px-4 pt-2 pb-[max(8px,var(--inset-bottom))]">
        <Button label={t('trade_startLead')} onClick={() => dispatchDeepLink('main/futures')} />
      </div>
    </>
  );
}
