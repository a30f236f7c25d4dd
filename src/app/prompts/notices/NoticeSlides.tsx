import { dispatchDeepLink } from '@/navigation';
import { useText } from '@/texts';
import { Carousel } from '@/ui-kit/Carousel/Carousel';
import { HtmlText } from '@/ui-kit/HtmlText/HtmlText';
import type { Notice } from './Notice';

interface NoticeSlidesProps {
  readonly notices: readonly Notice[];
  readonly onChange: (index: number) => void;
}

export function NoticeSlides({ notices, onChange }: NoticeSlidesProps) {
  const t = useText();
  const slides = notices.map(({ id, title, content }) => (
    <article key={id} className="flex h-full flex-col">
      <h3 className="font-bold text-16">{title}</h3>
      <div className="mt-3 min-h-0 flex-1 overflow-y-auto text-14 text-secondary">
        <HtmlText html={content} onLink={dispatchDeepLink} />
      </div>
    </article>
  ));
  return (
    <Carousel label={t('home_notice')} slides={slides} onChange={onChange} className="h-50 pt-2" />
  );
}
