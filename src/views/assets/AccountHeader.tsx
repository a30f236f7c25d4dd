import type { ReactNode } from 'react';
import { useAmountMask, useFiatValue } from '@/data/assets/display';
import { HideAmountsButton } from './HideAmountsButton';
import { ValuationAmount } from './ValuationAmount';

interface AccountHeaderProps {
  readonly title: string;
  /** Total value in both coins. Null or undefined while it isn't known. */
  readonly usdt: string | null | undefined;
  readonly btc: string | null | undefined;
  /** Displayed at the end of the title line. */
  readonly actions?: ReactNode;
  /** Displayed below the total, such as the account's profit. */
  readonly children?: ReactNode;
}

/** Total value of an account, with the button that hides amounts. */
export function AccountHeader({ title, usdt, btc, actions, children }: AccountHeaderProps) {
  const maskAmount = useAmountMask();
  const fiatValue = useFiatValue(usdt, 'USDT', 2);
  return (
    <header className="space-y-1 px-4 pt-3">
      <div className="flex min-h-8 items-center gap-2">
        <h2 className="text-12 text-secondary">{title}</h2>
        <HideAmountsButton />
        {actions && <div className="-me-1.5 ms-auto flex items-center gap-1">{actions}</div>}
      </div>
      <ValuationAmount usdt={usdt} btc={btc} />
      <p className="text-12 text-secondary tabular-nums">
        <bdi>{maskAmount(`≈ ${fiatValue}`)}</bdi>
      </p>
      {children}
    </header>
  );
}
