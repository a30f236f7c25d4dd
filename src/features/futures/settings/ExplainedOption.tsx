interface ExplainedOptionProps {
  readonly title: string;
  readonly description?: string | undefined;
}

/** For the sheet of options: a choice, and what follows from it. */
export const ExplainedOption = ({ title, description }: ExplainedOptionProps) => (
  <span className="min-w-0 flex-1 py-1">
    <span className="block font-medium">{title}</span>
    {description && (
      <span className="mt-1 block font-normal text-12 text-secondary">{description}</span>
    )}
  </span>
);
