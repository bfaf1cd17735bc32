/*
 * Shows the news of a menu entry's module in three forms: as slides, as a moving strip of device
 * warnings that unfolds into details, and as a list under a heading. Each form gets its records
 * from useNews, which reads the path to load from the module's extData, and lays them out as rows
 * of titles and values. The same fields mean different things in these rows: in a plain message
 * messageType is the type and dataDate the time, in a warning they are the reason and the expected
 * recovery.
 */
import { Marquee } from '@animatereactnative/marquee';
import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { formatUnixtimestampSimple } from '#/core/constants';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { withColon } from '#/core/punctuation';
import { color, font, lineHeight, radius, size, space } from '#/core/tokens';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { getNews, type News } from '#/services/dashboards/news';
import type { HeaderViewProps, SectionViewProps } from '#/shell/menu';
import { useMenuOrganisation } from '#/shell/menu/useItemEntry';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Slides } from '../Slides';

/**
 * The title is also the key of its row, so the titles in one list must differ. A row whose text is
 * undefined stays in place with its label, and a long text is cut after two lines.
 */
const Lines = ({ lines }: { lines: [title: string, text: string | undefined][] }) => (
  <View style={styles.lines}>
    {lines.map(([title, text]) => (
      <View key={title} style={styles.line}>
        <AppText style={styles.label}>{withColon(title)}</AppText>
        <AppText numberOfLines={2} style={styles.text}>
          {text}
        </AppText>
      </View>
    ))}
  </View>
);

export const NewsContentView = ({ messageType, messageContent, dataDate }: News) => (
  <Lines
    lines={[
      [t('类型'), messageType],
      [t('内容'), messageContent],
      [t('时间'), formatUnixtimestampSimple(dataDate)],
    ]}
  />
);

/**
 * Devices named A and B give "A、B". Without dataItemProps the result is an empty text, not
 * undefined, so it can be put into a sentence.
 */
const devicesOf = ({ dataItemProps = [] }: News) => dataItemProps.map(({ name }) => name).join('、');

export const DeviceWarningInfoView = (warning: News) => (
  <Lines
    lines={[
      [t('离线设备'), devicesOf(warning)],
      [t('离线原因'), warning.messageType],
      [t('预计恢复时间'), formatUnixtimestampSimple(warning.dataDate)],
    ]}
  />
);

/**
 * The simple format serves as a test for the date: if it gives an empty text, that text becomes
 * the day and formatDate isn't called. A missing reason likewise becomes an empty text.
 */
const warningText = (warning: News): string =>
  t('【设备离线预警信息】因"{{reason}}"，{{devices}}暂时离线，将于{{day}}恢复！', {
    reason: warning.messageType ?? '',
    devices: devicesOf(warning),
    day: formatUnixtimestampSimple(warning.dataDate) && formatDate(warning.dataDate, 'yyyy年MM月dd日'),
  });

/**
 * The strip is one button. Its label holds the complete warnings, because the moving text is
 * hidden from screen readers. Without a dataList the strip is drawn with no text.
 */
interface BannerProps {
  dataList?: readonly News[];
  onItemClick?: () => void;
}

/** A single line of warnings that moves across the view. */
export const DeviceWarningCarouselView = ({ dataList = [], onItemClick }: BannerProps) => (
  <Pressable role="button" aria-label={dataList.map(warningText).join()} style={styles.strip} onPress={onItemClick}>
    <Image source={loadIcon('icon_scroll_news_warning')} style={styles.warning} />
    <View aria-hidden style={styles.passing}>
      <Marquee speed={1} spacing={10}>
        {/* In browsers the text would otherwise wrap, because its copies get only the remaining width. */}
        <View style={styles.oneLine}>
          <AppText style={styles.warningText}>{dataList.map(warningText).join('  ')}</AppText>
        </View>
      </Marquee>
    </View>
  </Pressable>
);

/**
 * The whole record is its own key, so no id is needed. Two records with the same content get the
 * same key, and any changed field makes a new one.
 */
const keyOf = (news: News) => JSON.stringify(news);

/** The news of a menu entry's module. */
const useNews = (moduleCode?: string) => {
  // A module without a baseUrl, or an entry whose module isn't found, gives an empty query. The
  // load function then returns an empty list without a request, so such an entry ends up with no
  // records rather than an error.
  const { baseUrl = '' } = AuthorityUtil.getModuleInfoByCode(moduleCode, useMenuOrganisation())?.extData ?? {};
  return useRecords({
    load: (_page, path) => (path ? getNews(path) : []),
    query: String(baseUrl),
    keyOf,
  });
};

/** Shows the latest news as slides. */
export function NewsCarouselView({ moduleCode, marginTop }: HeaderViewProps) {
  const { records, error, retry } = useNews(moduleCode);
  // An error takes the place of the slides only while there are no records. If some are already
  // there, they stay visible.
  if (!records.length && error) return <FailedView error={error} onRetry={retry} />;
  return (
    <Slides
      marginTop={marginTop}
      data={records}
      height={150}
      renderItem={(news) => (
        <View style={styles.slide}>
          <NewsContentView {...news} />
        </View>
      )}
    />
  );
}

/** A strip with the devices that are offline. A press shows the details. */
export function SectionNewsCarouselView({ moduleCode }: SectionViewProps) {
  const { records, error, retry } = useNews(moduleCode);
  const [isOpen, setOpen] = useState(false);
  // The strip takes no room while the first records load or when there are none; only an error is
  // shown then. This return has to stay below the hooks, which must run on every render.
  if (!records.length) return error ? <FailedView error={error} onRetry={retry} /> : null;
  return (
    <View style={styles.card}>
      <DeviceWarningCarouselView dataList={records} onItemClick={() => setOpen(!isOpen)} />
      {isOpen &&
        records.map((warning) => (
          <View key={keyOf(warning)} style={styles.entry}>
            <DeviceWarningInfoView {...warning} />
          </View>
        ))}
    </View>
  );
}

export function NewsScrollView({ moduleCode, menuItem }: SectionViewProps) {
  const { records, loading, error, retry } = useNews(moduleCode);
  // The order of the cases matters: records win over everything, so a reload or a later error
  // doesn't hide them. Loading comes before the error, and the empty view is left for a finished
  // load that brought nothing.
  const content = () => {
    if (records.length) {
      return records.map((news) => (
        <View key={keyOf(news)} style={styles.entry}>
          <NewsContentView {...news} />
        </View>
      ));
    }
    if (loading !== undefined) return <LoadingView />;
    return error ? <FailedView error={error} onRetry={retry} /> : <NoDataView />;
  };
  return (
    <View style={styles.card}>
      {!!menuItem?.name && (
        <AppText role="heading" aria-level={2} style={styles.title}>
          {menuItem.name}
        </AppText>
      )}
      {content()}
    </View>
  );
}

/**
 * The strip's text may not shrink and its container cuts off what sticks out, so a long warning
 * passes by on one line instead of being squeezed into the width.
 */
const styles = StyleSheet.create({
  lines: { gap: 6, padding: space.card },
  entry: { borderTopWidth: 1, borderColor: color.line },
  line: { flexDirection: 'row' },
  label: { color: color.textSecond, fontSize: font.body, lineHeight: lineHeight(font.body) },
  text: { flex: 1, color: color.text, fontSize: font.body, lineHeight: lineHeight(font.body) },
  strip: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: space.card },
  warning: { width: 20, height: 20 },
  passing: { flex: 1, overflow: 'hidden' },
  oneLine: { flexDirection: 'row' },
  warningText: { flexShrink: 0, color: '#C8341F', fontSize: font.value },
  slide: { flex: 1, justifyContent: 'center', paddingBottom: 16 },
  card: {
    margin: space.card,
    marginBottom: 0,
    borderRadius: radius.card,
    backgroundColor: color.white,
    overflow: 'hidden',
  },
  title: { padding: space.card, color: color.text, fontSize: font.title, fontWeight: 'bold' },
});
