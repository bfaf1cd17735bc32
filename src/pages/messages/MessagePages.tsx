/*
 * Provides a page for each message type and a centre that combines both in tabs. All of them find
 * their project the same way, put the button for reading everything in the header, and leave
 * loading and opening to MessageList. The button acts on one type only, so the centre has to track
 * which tab is in front.
 */
import { useState } from 'react';
import { MESSAGE_STATUS_UNREAD, MESSAGE_TYPE_MARK_UP, MESSAGE_TYPE_NOTIFICATION } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { messageSummary } from '#/services/messages';
import { BarItems } from '#/widgets/header/BarItems';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { Page } from '#/widgets/Page';
import { MessageList, type MessageType } from './MessageList';
import { readAll } from './readAll';

interface Props {
  navigation: Navigator;
  route: { params?: { title?: string; projectId?: Id } };
}

/**
 * The project from the route wins. The stored one is used only if the route names none.
 */
const projectOf = ({ route }: Props): Id => route.params?.projectId ?? storage.loadProject(null, true);

const ReadAll = ({ projectId, type }: { projectId: Id; type: MessageType }) => (
  <BarItems.RightBarItem text={t('全部已读')} onPress={() => void readAll(projectId, type)} />
);

/**
 * The name is the title for routes that bring none of their own.
 */
function MessageListPage({ type, name, ...props }: Props & { type: MessageType; name: string }) {
  const { navigation, route } = props;
  const projectId = projectOf(props);
  return (
    <Page
      navigation={navigation}
      title={route.params?.title ?? name}
      right={<ReadAll projectId={projectId} type={type} />}
    >
      <MessageList navigation={navigation} type={type} projectId={projectId} />
    </Page>
  );
}

export const NotificationMessageListPage = (props: Props) => (
  <MessageListPage {...props} type={MESSAGE_TYPE_NOTIFICATION} name={t('系统消息')} />
);
export const MarkupMessageListPage = (props: Props) => (
  <MessageListPage {...props} type={MESSAGE_TYPE_MARK_UP} name={t('沟通消息')} />
);

/**
 * A function, so that the titles are translated when the page mounts and not when the module
 * loads.
 */
const makeTabs = () => [
  { title: t('系统消息'), state: MESSAGE_TYPE_NOTIFICATION },
  { title: t('沟通消息'), state: MESSAGE_TYPE_MARK_UP },
];

/** All messages, with a tab for each type. */
export function MessageCenterPage(props: Props) {
  const { navigation, route } = props;
  const projectId = projectOf(props);
  // Kept in the state, so that renders pass the same array to StateTabs.
  const [tabs] = useState(makeTabs);
  // Starts with the type of the first tab and follows onShow. It only tells the header button
  // which type to mark, as StateTabs hands renderList the tab itself.
  const [shown, setShown] = useState<MessageType>(MESSAGE_TYPE_NOTIFICATION);
  return (
    <Page
      navigation={navigation}
      title={route.params?.title ?? t('消息中心')}
      right={<ReadAll projectId={projectId} type={shown} />}
    >
      <StateTabs
        tabs={tabs}
        loadCounts={() => messageSummary(projectId, MESSAGE_STATUS_UNREAD)}
        onShow={({ state }) => setShown(state as MessageType)}
        renderList={({ state }, pane) => (
          <MessageList navigation={navigation} type={state as MessageType} projectId={projectId} {...pane} />
        )}
      />
    </Page>
  );
}
