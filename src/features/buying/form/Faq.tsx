/*
 * Shows a numbered list of questions whose answers unfold on a tap, either under a plain heading
 * or inside one more foldable that wraps the whole section. Both layouts share the same list and
 * differ in the wrapper alone. Open or closed is local state of each foldable, so several answers
 * can be open at once.
 */
import { ChevronDown } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

/**
 * Pairs of text keys for question and answer. The position sets the number and the test id: the
 * first pair becomes "1. …" with buy-faq-0, so reordering changes both.
 */
const QUESTIONS = [
  ['assets_faqQuestion1', 'assets_faqAnswer1'],
  ['assets_faqQuestion2', 'assets_faqAnswer2'],
  ['assets_faqQuestion3', 'assets_faqAnswer3'],
  ['assets_faqQuestion4', 'assets_faqAnswer4'],
  ['assets_faqQuestion5', 'assets_faqAnswer5'],
] as const;

/** If `isFoldable`, the whole section starts collapsed, to save space below a form. */
export function Faq({ isFoldable }: { readonly isFoldable: boolean }) {
  const t = useText();
  const list = (
    <Card className="divide-y px-3">
      {QUESTIONS.map(([question, answer], index) => (
        <Foldable key={question} testId={`buy-faq-${index}`} title={`${index + 1}. ${t(question)}`}>
          <p className="pb-3 text-12 text-secondary">{t(answer)}</p>
        </Foldable>
      ))}
    </Card>
  );
  const title = t('assets_faqTitle');
  if (isFoldable) {
    return (
      <Foldable testId="buy-faq-section" title={<span className="font-semibold">{title}</span>}>
        {list}
      </Foldable>
    );
  }
  return (
    <section>
      <h2 className="mb-2 font-semibold text-14">{title}</h2>
      {list}
    </section>
  );
}

interface FoldableProps {
  readonly testId: string;
  readonly title: ReactNode;
  readonly children: ReactNode;
}

/**
 * Children are mounted only while open. Closing the outer section therefore unmounts the list, and
 * answers that were open inside it are closed when it opens again.
 */
function Foldable({ testId, title, children }: FoldableProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <div data-testid={testId}>
      <PressableSurface
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="flex min-h-11 w-full items-center gap-3 py-2 text-start text-14"
      >
        <span className="min-w-0 flex-1">{title}</span>
        <Icon
          icon={ChevronDown}
          size={16}
          className={`text-tertiary transition-transform ${isOpen ? 'rotate-180' : ''}`}
        />
      </PressableSurface>
      {isOpen && children}
    </div>
  );
}
