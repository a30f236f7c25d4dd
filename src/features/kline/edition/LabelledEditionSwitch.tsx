/*
 * Shows a captioned switch that writes the edition directly through `setChartEdition`, with no
 * cover over the change. It renders nothing while no pro chart has been provided.
 */
import { PencilRuler } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { Switch } from '@/ui-kit/Switch/Switch';
import { setChartEdition, useChartEdition, useOffersProChart } from './chartEdition';

/** Switch next to the trade buttons. Changes between basic and pro chart without an animation. */
export function LabelledEditionSwitch() {
  const t = useText();
  const isPro = useChartEdition() === 'tradingView';
  if (!useOffersProChart()) return null;
  // The caption is hidden from screen readers, because the switch already carries the same text as
  // its label.
  return (
    <span className="flex shrink-0 flex-col items-center gap-0.5 text-10 text-tertiary">
      <Switch
        checked={isPro}
        onChange={(on) => setChartEdition(on ? 'tradingView' : 'basicEdition')}
        label={t('market_proEdition')}
        icon={<Icon icon={PencilRuler} size={14} />}
      />
      <span aria-hidden>{t('market_proEdition')}</span>
    </span>
  );
}
