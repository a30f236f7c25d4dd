import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { ANALYSES, ANALYSIS_KINDS, type Analysis } from '../analyses';

/** Examples of what an analysis can find. */
const FINDINGS: Partial<Record<Analysis, readonly [text: string, colour: string]>> = {
  ACCOUNT_HEALTH_SCAN: ['ai_guidStep3MenuBadge1', 'text-danger'],
  BAD_HABIT_ANALYSIS: ['ai_guidStep3MenuBadge4', 'text-warning'],
};

/** Shows what the menu contains, while the tour points at its button. */
export function MenuPreview() {
  const t = useText();
  return (
    <div aria-hidden className="mb-3 flex flex-col gap-2.5 rounded-lg bg-fill p-3 text-primary">
      {ANALYSIS_KINDS.map((analysis) => {
        const { icon, title, subtitle } = ANALYSES[analysis];
        const [finding, colour] = FINDINGS[analysis] ?? [];
        return (
          <div key={analysis} className="flex items-center gap-2">
            <Icon icon={icon} size={16} />
            <span className="flex min-w-0 flex-1 flex-col">
              <span className="text-11">{t(title)}</span>
              <span className="text-10 text-secondary">{t(subtitle)}</span>
            </span>
            {finding && <span className={`text-10 ${colour}`}>{t(finding)}</span>}
          </div>
        );
      })}
    </div>
  );
}
