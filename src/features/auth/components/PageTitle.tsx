import type { ReactNode } from 'react';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';

interface PageTitleProps {
  readonly title: ReactNode;
  readonly description?: string;
}

/** The heading of the sign-in pages, whose bars have no title. */
export const PageTitle = ({ title, description }: PageTitleProps) => (
  <header className="py-4">
    <h1 className="flex items-center gap-2 font-bold text-20">
      <BrandMark />
      {title}
    </h1>
    {description && <p className="mt-2 text-14 text-secondary">{description}</p>}
  </header>
);
