import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import { ACCOUNTS, type AccountTotals, holdsMoney } from '@/data/assets/accounts';
import {
  formatBalance,
  useAmountMask,
  useAmountsHidden,
  useFiatValue,
  useValuationCurrency,
} from '@/data/assets/display';
import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import { Decimal, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { DonutChart } from '@/ui-kit/DonutChart/DonutChart';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { openAccountPage } from '../tabs/useAssetsTabs';
import { formatShare } from './formatShare';

interface AccountShare {
  readonly kind: AccountKind;
  /** Text key. */
  readonly name: string;
  readonly colour: string;
  readonly btc: string | null;
  readonly usdt: string | null;
}

/** Distribution of the user's assets among their accounts. */
export function AccountShares({ totals }: { readonly totals: AccountTotals }) {
  const t = useText();
  const { currency } = useValuationCurrency();
  const isHidden = useAmountsHidden();
  const maskAmount = useAmountMask();
  const [isOpen, setOpen] = useState(false);
  const shares = useShares(totals);
  const worthOf = (share: AccountShare) =>
    tryParseDecimal(currency === 'BTC' ? share.btc : share.usdt);
  const total = shares
    .map((share) => toDecimalOrZero(worthOf(share)))
    .reduce((sum, value) => (value.gt(0) ? sum.plus(value) : sum), new Decimal(0));
  return (
    <section className="px-4 pt-2">
      <header className="flex min-h-8 items-center gap-2">
        <h2 className="min-w-0 flex-1 font-bold text-16">{t('assets_distribution')}</h2>
        <PressableSurface
          aria-expanded={isOpen}
          onClick={() => setOpen(!isOpen)}
          className="touch-target flex items-center gap-0.5 rounded font-medium text-12 text-secondary"
        >
          {t('assets_details')}
          <Icon
            icon={ChevronDown}
            size={16}
            className={`-me-1 transition-transform duration-180 ${isOpen ? '' : '-rotate-90 rtl:rotate-90'}`}
          />
        </PressableSurface>
      </header>
      <div className="mt-3 flex items-center gap-5">
        <DonutChart
          label={t('assets_distribution')}
          hidden={isHidden}
          segments={shares.map((share) => ({
            name: share.name,
            colour: share.colour,
            value: worthOf(share)?.toNumber() ?? 0,
          }))}
        />
        <ul className="min-w-0 flex-1">
          {shares.map((share) => (
            <li key={share.kind}>
              <PressableSurface
                onClick={() => openAccountPage(share.kind)}
                className="flex min-h-9 w-full items-center gap-2 rounded-lg py-1 text-start text-14 leading-tight"
              >
                <span
                  style={{ background: share.colour }}
                  className="size-2 shrink-0 rounded-full"
                />
                <span className="min-w-0 flex-1 font-medium">{t(share.name)}</span>
                <span className="font-bold tabular-nums">
                  {maskAmount(formatShare(worthOf(share), total))}
                </span>
              </PressableSurface>
            </li>
          ))}
        </ul>
      </div>
      <div
        inert={!isOpen}
        className={`grid transition-[grid-template-rows] duration-240 ease-out ${isOpen ? 'grid-rows-[1fr]' : 'grid-rows-[0fr]'}`}
      >
        <div className="overflow-hidden">
          <div className="space-y-1 pt-3">
            {shares.map((share) => (
              <ShareDetails key={share.kind} share={share} />
            ))}
          </div>
        </div>
      </div>
    </section>
  );
}

function useShares(totals: AccountTotals): AccountShare[] {
  const features = useAccountFeatures();
  const isVisible = (kind: AccountKind) =>
    ACCOUNTS[kind].isOpen(features) || holdsMoney(kind, totals);
  return ACCOUNT_KINDS.filter(isVisible).map((kind) => {
    const { name, colour, totalValue } = ACCOUNTS[kind];
    return { kind, name, colour, ...totalValue(totals) };
  });
}

function ShareDetails({ share }: { readonly share: AccountShare }) {
  const t = useText();
  const maskAmount = useAmountMask();
  const { currency, decimals } = useValuationCurrency();
  const worth = useFiatValue(share.usdt, 'USDT', 2);
  const amount = formatBalance(currency === 'BTC' ? share.btc : share.usdt, decimals);
  return (
    <PressableSurface
      onClick={() => openAccountPage(share.kind)}
      className="flex min-h-11 w-full items-center gap-2 rounded-lg text-start"
    >
      <span style={{ background: share.colour }} className="h-7 w-[3px] shrink-0 rounded-xs" />
      <span className="min-w-0 flex-[4] font-medium text-14">{t(share.name)}</span>
      <span className="flex min-w-0 flex-[5] flex-col items-end tabular-nums">
        <ShrinkText className="max-w-full font-bold text-14">
          {maskAmount(`${amount} ${currency}`)}
        </ShrinkText>
        <bdi className="text-11 text-secondary">{maskAmount(`≈ ${worth}`)}</bdi>
      </span>
    </PressableSurface>
  );
}
