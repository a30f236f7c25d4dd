import { useQuery } from '@tanstack/react-query';
import { useAppLocale, useText } from '@/texts';
import { Chip } from '@/ui-kit/Chip/Chip';
import { GuideStep } from '../guide/GuideStep';
import { quickQuestionsQuery } from './quickQuestionsQuery';

/** Common questions that are sent with one tap. */
export function QuickQuestions({ onAsk }: { onAsk: (question: string) => void }) {
  const t = useText();
  const { data = [] } = useQuery(quickQuestionsQuery(useAppLocale()));
  return (
    <GuideStep
      order={3}
      padding={4}
      title={t('ai_guidStep2Title')}
      text={t('ai_guidStep2Contents')}
      hint={<p className="text-center text-14 text-white">{t('ai_guidStep2ContentsBot')}</p>}
    >
      <section
        aria-label={t('ai_quickQuestions')}
        className="fading-end flex min-w-0 flex-1 gap-2 overflow-x-auto [scrollbar-width:none]"
      >
        {data.map((question) => (
          <Chip key={question} label={question} onClick={() => onAsk(question)} />
        ))}
      </section>
    </GuideStep>
  );
}
