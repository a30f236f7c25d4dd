/*
 * Puts a question form and a list of questions on two tabs, with one state value deciding which is
 * current. Besides the tab bar, the pages change that value too: the form gets a callback that
 * leads to the list, and the list gets one that leads back to the form.
 */
import { useState } from 'react';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { AskForm } from '../form/AskForm';
import { QuestionList } from '../questions/QuestionList';

/** Page for asking support a question, and for reading earlier ones. */
export function SupportScreen() {
  const t = useText();
  const [tab, setTab] = useState<'ask' | 'questions'>('ask');
  // Without `as const` the values would widen to string and no longer match the 'ask' |
  // 'questions' type that setTab accepts.
  const tabs = [
    { value: 'ask', label: t('mine_personalFeedbackSuggestionAsk') },
    { value: 'questions', label: t('mine_personalFeedbackSuggestionQuestionList') },
  ] as const;
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_personalFeedbackSuggestion')} />}
      padding="none"
      scroll={false}
    >
      <Tabs tabs={tabs} value={tab} onChange={setTab}>
        <TabBar fill size="small" />
        <TabPages>
          {(page) =>
            page === 'ask' ? (
              <AskForm openQuestions={() => setTab('questions')} />
            ) : (
              <QuestionList onAsk={() => setTab('ask')} />
            )
          }
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}
