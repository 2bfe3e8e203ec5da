/*
 * Turns a report's totals into the four figures shown at its top, each already formatted, with a
 * remark where there is something to add. The cost comes first and compares itself with the period
 * before.
 */
import type { UsageReport } from '#/core/records/usage';
import { plural } from '#/core/text/format';
import { formatCount, formatSpan, formatUsd } from './formats';

export interface Figure {
  value: string;
  caption: string;
  /**
   * May be false because the remarks are written as conditions; the view then leaves the line out.
   */
  remark?: string | false;
}

/** What a report adds up to. */
export function figuresOf(report: UsageReport): Figure[] {
  const { costUsd, runs, failed, seconds, toolCalls, inputTokens, outputTokens } = report.totals;
  return [
    { value: formatUsd(costUsd), caption: 'cost', remark: costRemark(report) },
    {
      value: formatCount(runs),
      caption: runs === 1 ? 'run' : 'runs',
      remark: failed > 0 && `${failed} didn't finish`,
    },
    {
      value: formatSpan(seconds),
      caption: 'running',
      remark: toolCalls > 0 && `${formatCount(toolCalls)} tool ${toolCalls === 1 ? 'call' : 'calls'}`,
    },
    {
      value: formatCount(inputTokens + outputTokens),
      caption: 'tokens',
      remark: inputTokens > 0 && `${formatCount(inputTokens)} in · ${formatCount(outputTokens)} out`,
    },
  ];
}

/**
 * Without an earlier cost there is nothing to divide by, so the remark falls back to counting
 * unpriced runs. 30 dollars after 20 is +50%.
 */
function costRemark({ days, totals, previous }: UsageReport): string | false {
  if (previous.costUsd > 0) {
    const percent = Math.round(((totals.costUsd - previous.costUsd) / previous.costUsd) * 100);
    // The sign is written by hand, so the number goes in without its own.
    const change = percent === 0 ? 'Same as' : `${percent > 0 ? '+' : '−'}${Math.abs(percent)}% on`;
    return `${change} the ${days.length === 1 ? 'day' : `${days.length} days`} before`;
  }
  return totals.unpriced > 0 && `${plural(totals.unpriced, 'run')} without a cost`;
}
