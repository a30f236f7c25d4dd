import { ArrowUpFromLine, type LucideIcon, UserRound } from 'lucide-react';
import { push } from '@/navigation';
import { l10nTranslate, useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { chooseCoin } from '../coins';
import { requireProof } from './requireProof';

type Way = 'internalTransfer' | 'chain';

const WAYS: readonly (readonly [Way, LucideIcon, title: string, description: string])[] = [
  ['internalTransfer', UserRound, 'assets_transferToTembixUser', 'assets_transferToTembixUserDesc'],
  ['chain', ArrowUpFromLine, 'assets_withdraw', 'assets_withdrawTips'],
];

function WithdrawalWays({ onChoose }: { onChoose: (way: Way) => void }) {
  const t = useText();
  return (
    <div className="flex flex-col gap-2 pb-4">
      {WAYS.map(([way, icon, title, description]) => (
        <div key={way} className="flex rounded-xl bg-fill">
          <ListRow
            leading={
              <span className="grid size-10 shrink-0 place-items-center rounded-xl bg-page text-accent">
                <Icon icon={icon} size={22} />
              </span>
            }
            title={t(title)}
            description={t(description)}
            onClick={() => onChoose(way)}
            className="px-3"
          />
        </div>
      ))}
    </div>
  );
}

/** What every withdraw button does: the user says to whom, then goes on to the form for that. */
export async function chooseWithdrawalWay(coin = ''): Promise<void> {
  const type = await openSheet<Way>({
    title: l10nTranslate('assets_selectWithdrawMethod'),
    content: (close) => <WithdrawalWays onChoose={close} />,
  });
  if (!type || !(await requireProof())) return;
  const chosen = coin || (await chooseCoin('withdraw'));
  if (chosen) await push('/dwWithdrawScreen', { type, coin: chosen });
}
