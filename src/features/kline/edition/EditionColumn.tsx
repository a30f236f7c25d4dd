/*
 * Shows a captioned switch that is on while the pro chart is in use. Without a provided pro chart
 * it renders nothing.
 */
import { PencilRuler } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { Switch } from '@/ui-kit/Switch/Switch';
import { chooseChartEdition, useChartEdition, useOffersProChart } from './chartEdition';

/** Changes to the other edition at once, from beside the trade buttons. */
export function EditionColumn() {
  const t = useText();
  const isPro = useChartEdition() === 'tradingView';
  // Returns only after the other hooks have run, so that their order stays the same when a pro
  // chart becomes available later.
  if (!useOffersProChart()) return null;
  return (
    <span className="flex shrink-0 flex-col items-center gap-0.5 text-10 text-tertiary">
      <Switch
        checked={isPro}
        onChange={(on) => chooseChartEdition(on ? 'tradingView' : 'basicEdition')}
        label={t('market_proEdition')}
        icon={<Icon icon={PencilRuler} size={14} />}
      />
      <span aria-hidden>{t('market_proEdition')}</span>
    </span>
  );
}
