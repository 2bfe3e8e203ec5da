/*
 * Holds the words an owner reads while connecting a service: how to make the webhook there, and
 * what the token for message buttons allows and where to find it. `FEED_SETUP` must name every
 * service, so one added to `FeedService` without steps fails type checking. `FEED_BUTTONS` may
 * leave services out, and that is an answer in itself: MessageButtons then shows no token field.
 * The steps count on a URL that has been made already, since each of them tells the owner to paste
 * it.
 */
import type { FeedService } from '#/core/records/feeds';

/** How to tell each service where to send its news. */
export const FEED_SETUP: Record<FeedService, string> = {
  linear:
    'In Linear: Settings › API › Webhooks › New webhook. Paste the URL, pick Issues, Comments and Project updates, then copy the signing secret back here.',
  sentry:
    'In Sentry: Settings › Custom Integrations › Create New Integration › Internal Integration. Paste the URL as Webhook URL, turn on Alert Rule Action, tick “issue” under Webhooks, then copy the Client Secret back here.',
  pagerduty:
    'In PagerDuty: Integrations › Generic Webhooks (v3) › New Webhook. Paste the URL, choose Account (or a service) as the scope, and pick the incident events. Then paste the signing secret it shows.',
  vercel:
    'In Vercel: Team Settings › Webhooks › Create Webhook. Pick the deployment events (created, succeeded, error, canceled, promoted) and the projects, paste the URL, then paste the secret Vercel shows.',
  jira: 'In Jira: Settings › System › WebHooks › Create a WebHook. Paste the URL, set a Secret (paste the same here), and tick Issue created, updated, deleted and Comment created.',
  stripe:
    'In Stripe: Developers › Webhooks › Add endpoint. Paste the URL and pick events: payment_intent.payment_failed, invoice.payment_failed, invoice.paid, charge.refunded, charge.dispute.created, charge.dispute.closed, customer.subscription.created, customer.subscription.updated, customer.subscription.deleted, payout.paid, payout.failed. Then paste its signing secret (whsec_…).',
  bitbucket:
    "In Bitbucket: the repository's (or workspace's) Settings › Webhooks › Add webhook. Paste the URL, set a Secret (paste the same here), and choose Repository push, Build status created and updated, and every Pull request event.",
};

/**
 * What MessageButtons shows for one service. `does` stands there whether or not a token is saved,
 * while `hint` and `placeholder` appear only when there is a token to type.
 */
interface FeedButtons {
  /**
   * A whole sentence with its full stop, because MessageButtons puts another right behind it: "…
   * from Wickloft. Anyone in a room that follows it can use them."
   */
  does: string;
  /** Where to find the token for the buttons. */
  hint: string;
  /**
   * Shows what kind of token belongs in the field, such as an email and a token joined by a colon
   * for Jira. It is only a cue: SecretField trims what is typed and asks that something is left,
   * but doesn't compare it with this form.
   */
  placeholder: string;
}

/** The buttons on a service's messages. Those of Stripe have none. */
export const FEED_BUTTONS: Partial<Record<FeedService, FeedButtons>> = {
  linear: {
    does: 'Let people mark issues done, reopen and take them from Wickloft.',
    hint: "Linear › Settings › Security & access › Personal API keys. Best from a shared account: Linear shows changes under the key's owner.",
    placeholder: 'lin_api_…',
  },
  sentry: {
    does: 'Let people resolve, reopen, archive and take issues from Wickloft.',
    hint: 'The same internal integration › Token. Give it Issue & Event: Read & Write, and Member: Read.',
    placeholder: 'Integration token',
  },
  pagerduty: {
    does: 'Let people acknowledge, resolve and take incidents from Wickloft.',
    hint: "A REST API key: Integrations › API Access Keys › Create New API Key (not read-only). Changes show under the clicker's own PagerDuty account, found by their email.",
    placeholder: 'API key',
  },
  vercel: {
    does: 'Let people redeploy failed or canceled deployments and promote ready previews to production from Wickloft.',
    hint: 'An access token: Account Settings › Tokens, scoped to the team.',
    placeholder: 'Access token',
  },
  jira: {
    does: 'Let people mark issues done, reopen and take them from Wickloft.',
    hint: 'Your Atlassian email and an API token, as email:token (id.atlassian.com › Security › API tokens).',
    placeholder: 'you@example.com:ATATT…',
  },
  bitbucket: {
    does: "Show each pull request's files and diffs, and let people merge and decline pull requests from Wickloft.",
    hint: "A repository or workspace access token with Repositories: Read and Pull requests: Read and Write, or a bot account's username:app-password.",
    placeholder: 'Access token',
  },
};
