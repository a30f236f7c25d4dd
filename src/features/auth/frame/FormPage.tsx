import type { ReactNode } from 'react';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

interface FormPageProps {
  readonly bar?: ReactNode;
  readonly footer?: ReactNode;
  readonly children: ReactNode;
}

const COLUMN = 'mx-auto max-w-110';

/** Frame of the sign-in pages. On wide screens the form stays as narrow as on a phone. */
export const FormPage = ({ bar = <NavigationBar />, footer, children }: FormPageProps) => (
  <PageFrame bar={bar} footer={footer && <div className={COLUMN}>{footer}</div>}>
    <div className={COLUMN}>{children}</div>
  </PageFrame>
);

interface PageTitleProps {
  readonly title: ReactNode;
  readonly description?: string;
}

/** Heading for pages whose navigation bar has no title. */
export const PageTitle = ({ title, description }: PageTitleProps) => (
  <header className="py-4">
    <h1 className="flex items-center gap-2 font-bold text-20">
      <BrandMark />
      {title}
    </h1>
    {description && <p className="mt-2 text-14 text-secondary">{description}</p>}
  </header>
);
