import { Hint } from '#/ui/controls/text';

/** Names the fact below a sheet's title. It may be long, so it scrolls with the rest. */
export function AboutFact({ text }: { text: string }) {
  return <Hint style={{ marginTop: 0, marginBottom: 14, marginHorizontal: 0 }}>{text}</Hint>;
}
