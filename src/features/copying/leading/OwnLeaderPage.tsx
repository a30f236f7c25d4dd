import type { LeaderProfile } from '@/data/copying/leaders';
import { dispatchDeepLink } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LeaderPage } from '../leader/LeaderPage';

/** A lead trader sees himself as others do, and what he earns; from here he goes on trading. */
export function OwnLeaderPage({ own }: { readonly own: LeaderProfile }) {
  const t = useText();
  return (
    <>
      <LeaderPage profile={own} />
      <div className="px-4 py-2">
        <Button label={t('trade_startLead')} onClick={() => dispatchDeepLink('main/futures')} />
      </div>
    </>
  );
}
