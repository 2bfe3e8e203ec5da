/*
 * Puts two notification switches on the page and a link to the screen with the rest. Their state
 * comes from the push preferences for the current server, and a flip goes through updatePrefs with
 * only the preferences it touches. When the phone has denied permission, a row that points to its
 * Settings takes the place of the switches.
 */
import { updatePrefs, usePushPrefs } from '#/core/push/device';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Row } from '#/ui/controls/lists';
import { Icon } from '#/ui/icon';
import { useTheme } from '#/ui/theme';
import { useNotificationPermission } from '../notifications/permission';
import { Detail, LinkRow, Section, SwitchRow } from './section';

/** The two switches that people look for most, and the way to the others. */
export function NotificationsSection() {
  const { c } = useTheme();
  const api = useWorkspaceValue((now) => now.api);
  const tasks = useWorkspaceValue((now) => serverHas(now, 'work-one'));
  // The first switch stands for two preferences and is on only when both are. With messages on and
  // approvals off it shows off, and turning it on sets both to true.
  const { messages, approvals, agents } = usePushPrefs(api.server);
  // Only an outright denial hides the switches. In any other state, such as a permission not asked
  // for yet, they stay and can be set.
  const [permission] = useNotificationPermission();
  return (
    <Section title="Notifications">
      {permission === 'denied' ? (
        <Row
          compact
          lead={<Icon name="bell-off" size={20} color={c.textMuted} />}
          name="Notifications are off"
          sub={<Detail>Turn them on for Wickloft in your phone's Settings.</Detail>}
        />
      ) : (
        <>
          <SwitchRow
            icon="bell"
            title="Push notifications"
            sub="Mentions, DMs and approvals"
            on={messages && approvals}
            onChange={(on) => updatePrefs(api, { messages: on, approvals: on })}
          />
          <SwitchRow
            divider
            icon="agent"
            title="When my agent requests finish"
            sub="Replies, failures, waiting for a computer"
            on={agents}
            onChange={(on) => updatePrefs(api, { agents: on })}
          />
        </>
      )}
      <LinkRow
        icon="settings-2"
        name="More notification settings"
        sub={`${tasks ? 'Tasks' : 'To-dos'}, previews, a test notification`}
        to="/notifications"
      />
    </Section>
  );
}
