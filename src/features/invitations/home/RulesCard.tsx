import { useQuery } from '@tanstack/react-query';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { rulesQuery } from '../queries';
import { describeRewardRules } from './describeRewardRules';

export function RulesCard() {
  const t = useText();
  return (
    <section>
      <h2 className="mb-3 font-bold text-16">{t('mine_inviteRewardCondition')}</h2>
      <LoadState of={useQuery(rulesQuery)} compact>
        {(rules) => (
          <Card className="space-y-4 p-4">
            {describeRewardRules(rules).map(({ title, lines }) => (
              <div key={title} className="space-y-1.5">
                <h3 className="font-semibold text-14">{title}</h3>
                {lines.map((line) => (
                  <p key={line} className="text-12 text-secondary leading-5">
                    {line}
                  </p>
                ))}
              </div>
            ))}
          </Card>
        )}
      </LoadState>
    </section>
  );
}
