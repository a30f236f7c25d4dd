import { LayoutGrid, SendHorizontal } from 'lucide-react';
import type { ComponentProps, KeyboardEvent } from 'react';
import { createUserDraft, useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { isComposing } from '@/ui-kit/Field/isComposing';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { TextArea } from '@/ui-kit/TextArea/TextArea';
import type { Analysis } from '../analyses';
import { displayedChat } from '../chat/chats';
import { askQuestion } from '../chat/runChat';
import { useStartAnalysis } from '../chat/useStartAnalysis';
import { GuideStep } from '../guide/GuideStep';
import { usePanel } from '../panel/PanelContext';
import { AnalysisList } from './AnalysisList';
import { ButtonPanel } from './ButtonPanel';
import { MenuPreview } from './MenuPreview';
import { OpenPositionsButton } from './OpenPositionsButton';
import { QuickQuestions } from './QuickQuestions';
import { useOpenSignIn } from './useOpenSignIn';

/** The typed text stays when the user closes the panel and opens it again. */
const { useDraft, changeDraft } = createUserDraft({ text: '' });

/** Closes the phone's keyboard to make room for the answer. */
function closeKeyboard() {
  const isPhone = matchMedia('(pointer: coarse)').matches;
  if (isPhone) (document.activeElement as HTMLElement | null)?.blur();
}

function MenuButton(props: ComponentProps<'button'>) {
  const t = useText();
  return (
    <GuideStep
      order={4}
      padding={4}
      radius={12}
      title={t('ai_guidStep3Contents')}
      text={<MenuPreview />}
    >
      <IconButton
        // Without `onClick`, the button would be disabled.
        onClick={() => {}}
        {...props}
        icon={LayoutGrid}
        size="large"
        label={t('ai_aiFunctionMenuTitle')}
        className="mb-0.5 transition-[rotate] duration-250 data-popup-open:rotate-45"
      />
    </GuideStep>
  );
}

/** Lets the user type a question, tap a common one, or start an analysis. */
export function InputArea() {
  const t = useText();
  const { text } = useDraft();
  const setText = (next: string) => changeDraft(() => ({ text: next }));
  const isSignedIn = useIsSignedIn();
  const openSignIn = useOpenSignIn();
  const startAnalysis = useStartAnalysis();
  const { expand } = usePanel();

  const ask = (question: string) => {
    if (!isSignedIn) return openSignIn();
    const chat = displayedChat();
    const trimmed = question.trim();
    if (!chat || !trimmed) return;
    expand();
    askQuestion(chat.key, trimmed);
  };
  const send = () => {
    ask(text);
    setText('');
    closeKeyboard();
  };
  const analyse = async (analysis: Analysis) => {
    if (!isSignedIn) return openSignIn();
    expand();
    closeKeyboard();
    if (!(await startAnalysis(analysis))) return;
    // Keeps what the user has typed in the meantime.
    changeDraft((draft) => (draft.text === text ? { text: '' } : draft));
  };
  const sendOnEnter = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.shiftKey || isComposing(event)) return;
    event.preventDefault();
    if (text.trim()) send();
  };

  return (
    <div className="flex flex-col gap-2 px-3 pt-2 pb-[max(12px,var(--inset-bottom))]">
      <div className="flex items-center gap-2">
        <QuickQuestions onAsk={ask} />
        <OpenPositionsButton />
      </div>
      <div className="flex items-end gap-2">
        <ButtonPanel align="start" label={t('ai_aiFunctionMenuTitle')} trigger={<MenuButton />}>
          {(close) => (
            <AnalysisList
              onChoose={(analysis) => {
                close();
                void analyse(analysis);
              }}
            />
          )}
        </ButtonPanel>
        <GuideStep order={2} padding={4} radius={12} title={t('ai_guidStepInputContents')}>
          <div className="min-w-0 flex-1">
            <TextArea
              value={text}
              onChange={setText}
              minLines={1}
              maxLines={3}
              aria-label={t('ai_aiInputHint')}
              placeholder={t('ai_aiInputHint')}
              enterKeyHint="send"
              readOnly={!isSignedIn}
              onKeyDown={sendOnEnter}
              onFocus={isSignedIn ? expand : openSignIn}
            />
          </div>
        </GuideStep>
        <IconButton
          icon={SendHorizontal}
          size="large"
          label={t('ai_send')}
          onClick={text.trim() ? send : undefined}
          className="mb-0.5 text-accent"
        />
      </div>
    </div>
  );
}
