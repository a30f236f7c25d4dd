import type { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface KeypadHeaderProps {
  /** Null while it isn't loaded. */
  readonly balance: Decimal | null;
  readonly isInsufficient: boolean;
  readonly onDeposit: () => void;
}

/** Balance of the spot account, with a link to deposit more if it is too low. */
export function KeypadHeader({ balance, isInsufficient, onDeposit }: KeypadHeaderProps) {
  const t = useText();
  return (
    <div className="pb-3">
      <p className="text-12 text-secondary">{t('cards_spotAvailable')}</p>
      <p className="flex min-h-6 items-center gap-3 text-14">
        <bdi className={`font-bold tabular-nums ${isInsufficient ? 'text-danger' : ''}`}>
          {balance ? `${formatDecimal(balance, 6, { trimZeros: true })} USDT` : '--'}
        </bdi>
        {isInsufficient && (
          <PressableSurface onClick={onDeposit} className="touch-target rounded text-accent">
            {t('assets_rechargeRightNow')}
          </PressableSurface>
        )}
      </p>
    </div>
  );
}
