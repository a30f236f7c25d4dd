import type { ReactNode } from 'react';
import { useAmountText, useWorth } from '@/data/assets/display';
import { AmountsEye } from './AmountsEye';
import { ValuationAmount } from './ValuationAmount';

interface AccountHeaderProps {
  readonly title: string;
  readonly usdt: string | null | undefined;
  readonly btc: string | null | undefined;
  /** At the end of the title's line. */
  readonly actions?: ReactNode;
  /** Below the sum: what it earned. */
  readonly children?: ReactNode;
}

/** What an account is worth, and the eye that hides it. */
export function AccountHeader({ title, usdt, btc, actions, children }: AccountHeaderProps) {
  const amount = useAmountText();
  const worth = useWorth(usdt, 'USDT', 2);
  return (
    <header className="space-y-1 px-4 pt-3">
      <div className="flex min-h-8 items-center gap-2">
        <h2 className="text-12 text-secondary">{title}</h2>
        <AmountsEye />
        {actions && <div className="-me-1.5 ms-auto flex items-center gap-1">{actions}</div>}
      </div>
      <ValuationAmount usdt={usdt} btc={btc} />
      <p className="text-12 text-secondary tabular-nums">
        <bdi>{amount(`≈ ${worth}`)}</bdi>
      </p>
      {children}
    </header>
  );
}
