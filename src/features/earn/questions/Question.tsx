/*
 * Shows one question as a row that opens and closes its answer. The translation for the app's
 * locale is looked up on each render, and title and answer fall back to the original separately.
 * The answer stays mounted while closed, so that its height can be animated.
 */
import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { textDirectionOf } from '@/lib/text/textDirectionOf';
import { useAppLocale } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { type EarnQuestion, findTranslation } from '../bannersAndQuestions';

interface QuestionProps {
  readonly question: EarnQuestion;
  readonly startsOpen: boolean;
}

/** Expands to show the answer. Falls back to the original text where a translation is missing. */
export function Question({ question, startsOpen }: QuestionProps) {
  // `startsOpen` counts only on the first render. Changing it later doesn't open or close a
  // mounted question.
  const [isOpen, setOpen] = useState(startsOpen);
  const translation = findTranslation(question.extList, useAppLocale());
  // Uses `||` rather than `??`, so that an empty translated title falls back as well.
  const title = translation?.title || question.title;
  // The height is animated between grid rows of 0fr and 1fr, which needs `min-h-0` and
  // `overflow-hidden` on the answer. `inert` keeps the closed answer out of reach of focus and
  // screen readers.
  return (
    <div className="overflow-clip rounded-xl bg-surface">
      <PressableSurface
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="flex min-h-12 w-full items-center gap-2 px-3 py-2 text-start font-medium text-14"
      >
        <span className="min-w-0 flex-1">
          <bdi dir={textDirectionOf(title)}>{title}</bdi>
        </span>
        <Icon
          icon={ChevronDown}
          className={`text-secondary transition-transform duration-200 ${isOpen ? 'rotate-180' : ''}`}
        />
      </PressableSurface>
      <div
        inert={!isOpen}
        className={`grid transition-[grid-template-rows] duration-200 ${isOpen ? 'grid-rows-[1fr]' : 'grid-rows-[0fr]'}`}
      >
        <p className="min-h-0 overflow-hidden whitespace-pre-line px-3 text-14 text-secondary after:block after:h-3">
          <bdi dir={textDirectionOf(title)}>{translation?.content || question.content}</bdi>
        </p>
      </div>
    </div>
  );
}
