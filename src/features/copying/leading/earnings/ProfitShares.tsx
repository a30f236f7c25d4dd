import { useState } from 'react';
import { useText } from '@/texts';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { PendingShares } from './PendingShares';
import { ShareCalendar } from './ShareCalendar';

type Part = 'pending' | 'paid';

/** The user's share of their followers' profits, pending and paid. */
export function ProfitShares() {
  const t = useText();
  const [part, setPart] = useState<Part>('pending');
  return (
    <>
      <div className="px-4 pt-3">
        <TabRow<Part>
          kind="segmented"
          size="small"
          className=""
          tabs={[
            { value: 'pending', label: t('trade_preProfitShare') },
            { value: 'paid', label: t('trade_historyProfitShare') },
          ]}
          value={part}
          onChange={setPart}
        />
      </div>
      {part === 'pending' ? <PendingShares /> : <ShareCalendar />}
    </>
  );
}
