/*
 * Shows the margin mode and the two leverages of the contract, each in a button that opens the
 * matching dialog. All values come from the config in the order conditions, with "--" in their
 * place until it is there. Nothing is stored here: the dialogs get the contract and the current
 * config and do the rest.
 */
import { ChevronDown } from 'lucide-react';
import { marginModeTextKey } from '@/data/futures/account';
import { checkFuturesAccountOpen } from '@/navigation';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { changeLeverage } from '../settings/changeLeverage';
import { changeMarginMode } from '../settings/changeMarginMode';
import type { FuturesFormProps } from './FuturesFormProps';

const BOX = 'touch-target flex h-8 min-w-0 items-center gap-1 rounded-lg bg-fill px-2 text-12';

/**
 * Turns 10 into "10X". Undefined and 0 both give "--".
 */
const leverageText = (leverage: number | undefined) => (leverage ? `${leverage}X` : '--');

/** Buttons that show and change the margin mode and leverage of the contract. */
export function SettingsBar({ view: { contract, conditions } }: FuturesFormProps) {
  const t = useText();
  const config = conditions?.config;
  const mode = config ? t(marginModeTextKey(config.marginModel, config.mergeSplitFlag)) : '--';
  // Returns the click handler for one of the two dialogs, which therefore have to accept the same
  // arguments. The account check comes first, so it runs even if there is no config. With an open
  // account but no config yet, a tap does nothing, as the dialogs need the current settings.
  const open = (change: typeof changeLeverage) => () => {
    if (checkFuturesAccountOpen() && config) void change(contract, config);
  };
  // The first leverage has the colour for rising prices and the second, from sellNowLevel, the one
  // for falling prices.
  return (
    <div className="flex gap-2">
      <PressableSurface
        aria-label={`${t('trade_tradeMode')} ${mode}`}
        aria-haspopup="dialog"
        onClick={open(changeMarginMode)}
        className={`${BOX} flex-1 justify-between`}
      >
        <span className="line-clamp-2 min-w-0 text-start text-11 leading-tight max-[359px]:text-10">
          {mode}
        </span>
        <Icon icon={ChevronDown} size={12} className="shrink-0 text-tertiary" />
      </PressableSurface>
      <PressableSurface
        aria-label={`${t('trade_adjustLeverage')} ${config ? `${config.nowLevel}X ${config.sellNowLevel}X` : ''}`}
        aria-haspopup="dialog"
        onClick={open(changeLeverage)}
        className={`${BOX} shrink-0 justify-center whitespace-nowrap tabular-nums`}
      >
        <span className="text-rise">{leverageText(config?.nowLevel)}</span>
        <span className="text-hint">|</span>
        <span className="text-fall">{leverageText(config?.sellNowLevel)}</span>
      </PressableSurface>
    </div>
  );
}
