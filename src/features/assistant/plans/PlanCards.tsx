import { useText } from '@/texts';
import type { CardProps } from '../cards/ResultCard';
import { PlanCard } from './PlanCard';
import type { PlanItem } from './PlanItem';

/** Shows the trades that the assistant recommends, or a message that there are none. */
export function PlanCards({ card, content }: CardProps<readonly PlanItem[]>) {
  const t = useText();
  const advised = content.flatMap((item, index) =>
    item.isRecommended && item.plan ? [{ item, plan: item.plan, index }] : [],
  );
  if (advised.length === 0) return <p>{t('ai_aiTradingPlanNoOpenOpportunity')}</p>;
  return (
    <div className="divide-y *:py-6 *:first:pt-0 *:last:pb-0">
      {advised.map(({ item, plan, index }) => (
        <PlanCard
          key={index}
          item={item}
          plan={plan}
          card={card}
          planKey={`${card.key}:symbol-${index}`}
        />
      ))}
    </div>
  );
}
