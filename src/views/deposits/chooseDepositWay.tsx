import { ArrowDownToLine, CreditCard, type LucideIcon, QrCode } from 'lucide-react';
import { fetchDefaultAddress } from '@/data/deposits';
import { push } from '@/navigation';
import { l10nTranslate, useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';
import { openDeposit } from './openDeposit';

type Way = 'chain' | 'user' | 'card';

const WAYS: readonly (readonly [Way, LucideIcon, title: string, description: string])[] = [
  ['chain', ArrowDownToLine, 'assets_dwRecordsDepositOnChain', 'assets_depositOnChainDesc'],
  ['user', QrCode, 'home_depositByQrcode', 'home_depositByQrcodeDesc'],
  ['card', CreditCard, 'assets_depositByCards', 'assets_depositByCardsDesc'],
];

function DepositWays({ onChoose }: { onChoose: (way: Way) => void }) {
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
            className="w-full px-3"
          />
        </div>
      ))}
    </div>
  );
}

/** To the coin and network on which the user is usually paid; without them he chooses. */
async function openUsualDeposit() {
  const { chosen, failure } = await whileLoading(fetchDefaultAddress());
  if (failure !== undefined) showToast(failure);
  else if (chosen) await openDeposit(chosen.coin, chosen.network);
  else await push('/assetSearch', { selectType: 'deposit' });
}

/** What every deposit button does: the user says how, then goes on to the page for that. */
export async function chooseDepositWay(coin = ''): Promise<void> {
  const way = await openSheet<Way>({
    title: l10nTranslate('assets_deposit'),
    content: (close) => <DepositWays onChoose={close} />,
  });
  if (way === 'chain') await (coin ? openDeposit(coin) : openUsualDeposit());
  if (way === 'user') await push('/depositTabScreen', { initialType: 'internalTransfer', coin });
  if (way === 'card') await push('/buyCryptoScreen');
}
