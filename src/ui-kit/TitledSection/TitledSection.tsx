import type { ReactNode } from 'react';

interface TitledSectionProps {
  title: string;
  /** Number of items, displayed after the title. */
  count?: number | string | undefined;
  /** Displayed at the end of the title row, such as "Paste" or "See all". */
  actions?: ReactNode;
  children: ReactNode;
  /** For margins and position. */
  className?: string;
}

export function TitledSection({
  title,
  count,
  actions,
  children,
  className = '',
}: TitledSectionProps) {
  return (
    <section className={className}>
      <div className="mb-1 flex min-h-6 items-center gap-3">
        <h2 className="line-clamp-2 flex-1 font-medium text-14">
          {title}
          {count !== undefined && count !== '' && (
            <span className="ms-1 text-secondary">{count}</span>
          )}
        </h2>
        {actions}
      </div>
      {children}
    </section>
  );
}
