import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';

const STEPS = [
  ['mine_inviteShareLink', 'mine_inviteShareLinkTitle'],
  ['mine_inviteFriendAccept', 'mine_inviteFriendComplete'],
  ['mine_inviteEasyGet', 'mine_inviteRebateWelfare'],
] as const;

export function Steps() {
  const t = useText();
  return (
    <Card>
      <h2 className="mb-4 font-bold text-16">{t('mine_inviteThreeSteps')}</h2>
      <ol>
        {STEPS.map(([title, description], index) => (
          <li key={title} className="group relative flex gap-3 pb-5 last:pb-0">
            <span className="absolute start-3.75 top-8 bottom-0 border-s border-dashed group-last:hidden" />
            <span className="grid size-8 shrink-0 place-items-center rounded-full bg-accent/15 font-bold text-12 text-accent tabular-nums">
              0{index + 1}
            </span>
            <span className="min-w-0">
              <span className="block font-semibold text-14">{t(title)}</span>
              <span className="mt-1 block text-12 text-secondary">{t(description)}</span>
            </span>
          </li>
        ))}
      </ol>
    </Card>
  );
}
