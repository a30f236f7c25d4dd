interface ExplainedOptionProps {
  readonly title: string;
  readonly description?: string | undefined;
}

/** Option for `chooseOption`, with a description below its title. */
export const ExplainedOption = ({ title, description }: ExplainedOptionProps) => (
  <span className="min-w-0 flex-1 py-1">
    <span className="block font-medium">{title}</span>
    {description && (
      <span className="mt-1 block font-normal text-12 text-secondary">{description}</span>
    )}
  </span>
);
