import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { Spinner } from '@/ui-kit/Spinner/Spinner';

/** Until a screen is there. Most come so fast that the spinner would only flicker. */
export function LoadingPage() {
  return (
    <PageFrame bar={<NavigationBar />} scroll={false}>
      <div className="m-auto animate-fade-in [animation-delay:400ms] [animation-fill-mode:both]">
        <Spinner size={28} className="text-tertiary" />
      </div>
    </PageFrame>
  );
}
