/*
 * Draws one patrol record as a card and carries out what its user may do with it. The upper part
 * opens the record, and the bar below offers rectifying, reviewing and deleting as far as the
 * rights and the record's state allow. Forms and details open through the shared storage
 * navigation, while deletion is handed to the list through onCellAction, since the card holds no
 * data of its own. Rendering is split into small overridable methods, so a subclass can replace
 * one part and keep the rest.
 */
import { PureComponent, type ReactNode } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import {
  BILL_TYPE_ITEM_DELETE,
  formatUnixtimestamp,
  TYPE_NEW_NAME,
  tagOf,
  toBillTypeColor,
  toQcStateShow,
} from '#/core/constants';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size, space, stateTag } from '#/core/tokens';
import { hasPatrolInspectionDeleteAuthority } from '#/rights/predicates/companyPatrol';
import { ActionModal } from '#/widgets/ActionModal';
import { AppText } from '#/widgets/AppText';
import { StatusActionButton } from '#/widgets/Buttons';
import { loadIcon } from '#/widgets/icons';
import type { ListRow } from '#/widgets/lists/sections';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { type ActionParams, type CellAction, type ListRecord, moduleUpdateKey } from '../lists/moduleData';
import { patrolKind } from './patrolKinds';
import { isOwnDraft, mayRectify, mayReview, type PatrolRecord } from './patrolRights';

/** A record as lists hold it. */
export type CellRecord = ListRecord & PatrolRecord;

export interface GroupListCellProps {
  item: ListRow<CellRecord>;
  index: number;
  /** What the menu and the page say about the list. */
  config?: Record<string, unknown>;
  dataKey?: string;
  navigation?: MaybeNavigator;
  /** Asks the list to change a record. */
  onCellAction?: (action: CellAction, params?: ActionParams) => void;
}

/**
 * The names in braces match the keys of the params that the delete action sends along, so rename
 * them together.
 */
const deleteUrl = '/statistic/{projectId}/projectInspections/{inspectionType}/{id}';

/** The card of a patrol record. The cards of other records extend it and replace what differs. */
export class GroupListCellView<Props extends GroupListCellProps = GroupListCellProps> extends PureComponent<Props> {
  /**
   * The whole record travels as params, and formViewType decides which form the shared page shows.
   */
  private openForm(record: CellRecord, formViewType: string, title: string) {
    storage.pushNext(null, 'PatrolInspectionFormPage', { formViewType, title, params: record });
  }

  onReviewAction(record: CellRecord, _index: number): void {
    this.openForm(record, 'PatrolInspectionReviewView', t('问题复查'));
  }

  onRectifyAction(record: CellRecord, _index: number): void {
    this.openForm(record, 'PatrolInspectionRectifyView', t('整改回复'));
  }

  /**
   * Nothing is sent before the user confirms. The card does not remove itself: it passes the
   * request to the list, and without an onCellAction confirming has no effect.
   */
  onDeleteAction(record: CellRecord, _index: number): void {
    const remove = () => {
      const { id, inspectionType } = record;
      // The type becomes part of the address, so a record whose type is unknown here is not sent
      // for deletion.
      if (!patrolKind(inspectionType)) return;
      this.props.onCellAction?.(
        { key: moduleUpdateKey, baseUrl: deleteUrl, actionType: 'delete', callback: () => undefined },
        { projectId: storage.loadProject(), id, inspectionType },
      );
    };
    ActionModal.alertConfirm(t('是否确认删除？'), t('删除当前数据后，数据不可恢复哦！'), undefined, {
      text: t('删除'),
      onPress: remove,
    });
  }

  /** Opens the record, or the form in which its creator left it. */
  toDetail(record: CellRecord): void {
    // A type that patrolKind does not know has no page to go to, so the press does nothing.
    const kind = patrolKind(record.inspectionType);
    if (!kind) return;
    // Another person's draft, or one whose type the user may not create, goes to the detail page
    // like a submitted record.
    if (!isOwnDraft(record)) {
      storage.pushNext(null, kind.detailPage, { params: record });
      return;
    }
    // Unlike the rectify and review forms, this one gets only the id and the task item, not the
    // record itself.
    storage.pushNext(null, 'PatrolInspectionFormPage', {
      formViewType: kind.addView,
      title: kind.title,
      inspectionType: kind.code,
      id: record.id,
      staged: true,
      item: { taskItemId: record.taskItemId },
    });
  }

  /**
   * The colours come as a pair from stateTag. An empty text gives no tag at all, not an empty
   * coloured patch.
   */
  getStateTagView(text: string, { text: textColor, ground }: (typeof stateTag)[keyof typeof stateTag]): ReactNode {
    if (!text) return null;
    return (
      <View style={[styles.tag, { backgroundColor: ground }]}>
        <AppText style={{ color: textColor, fontSize: font.note }}>{text}</AppText>
      </View>
    );
  }

  renderInspectionTypeItem({ value }: ListRow<CellRecord>, _index: number): ReactNode {
    const kind = patrolKind(value.inspectionType);
    // A state text already on the record wins; otherwise it is derived from qcState. The tag's
    // colours are looked up by this text, and a text without colours of its own gets those of a
    // draft.
    const state = value.qcStateShow || toQcStateShow(value.qcState);
    return (
      <View style={styles.header}>
        <Image
          source={loadIcon(kind?.icon ?? 'icon_time_black')}
          style={styles.icon}
          tintColor={AppTheme.imageTintColor}
        />
        <AppText style={styles.title}>
          {kind?.name ?? (value.showTime || formatUnixtimestamp(value.updateTime))}
        </AppText>
        {this.getStateTagView(state, tagOf(state) ?? stateTag.draft)}
      </View>
    );
  }

  /** Lists in which records are ticked draw the mark here. */
  renderCheckedItem(_item: ListRow<CellRecord>, _index: number): ReactNode {
    return null;
  }

  /**
   * The first attached file stands for the record. Without files the objectId is undefined, and
   * the thumbnail is still rendered in its place.
   */
  renderImage({ value }: ListRow<CellRecord>): ReactNode {
    return <ThumbnailImage objectId={value.files?.[0]?.objectId} style={styles.picture} />;
  }

  private actionButton(text: string, tint: string, onClick: () => void): ReactNode {
    return (
      <StatusActionButton
        text={text}
        noShadow
        color={tint}
        style={[styles.button, { borderColor: tint }]}
        onClick={onClick}
      />
    );
  }

  renderRectifyAction(record: CellRecord, index: number): ReactNode {
    // Returning null matters beyond hiding the button: the action bar tests this result to decide
    // whether to show its hint.
    if (!mayRectify(record)) return null;
    return this.actionButton(t(TYPE_NEW_NAME[0]), AppTheme.imageTintColor, () => this.onRectifyAction(record, index));
  }

  renderReviewAction(record: CellRecord, index: number): ReactNode {
    if (!mayReview(record)) return null;
    return this.actionButton(t(TYPE_NEW_NAME[1]), AppTheme.imageTintColor, () => this.onReviewAction(record, index));
  }

  /**
   * Depends on the record's type and creator but, unlike the other two actions, not on its state
   * here.
   */
  renderDeleteAction(record: CellRecord, index: number): ReactNode {
    if (!hasPatrolInspectionDeleteAuthority(record.inspectionType ?? '', record.creatorId)) return null;
    const tint = toBillTypeColor(BILL_TYPE_ITEM_DELETE, color.errorText);
    return this.actionButton(t('删除'), tint, () => this.onDeleteAction(record, index));
  }

  renderEntryTipText(): ReactNode {
    return <AppText style={styles.entryTip}>{t('单据详情')}</AppText>;
  }

  /**
   * The three results are computed first because the hint appears only when all of them are empty.
   * An override must return null when it has nothing to draw, since an element that renders
   * nothing would still suppress the hint. The row runs in reverse, so rectify stands furthest
   * right, then review, then delete.
   */
  renderActionBar(record: CellRecord, index: number): ReactNode {
    const rectify = this.renderRectifyAction(record, index);
    const review = this.renderReviewAction(record, index);
    const remove = this.renderDeleteAction(record, index);
    return (
      <View style={styles.actionBar}>
        {rectify}
        {review}
        {remove}
        {!rectify && !review && !remove && this.renderEntryTipText()}
      </View>
    );
  }

  /**
   * The action bar lies outside the Pressable, so pressing a button does not also open the record.
   * The mark for ticking comes last and is drawn over what precedes it if it overlaps.
   */
  renderItem(item: ListRow<CellRecord>, index: number): ReactNode {
    const { value } = item;
    return (
      <View style={styles.card}>
        <Pressable role="button" aria-label={value.description} onPress={() => this.toDetail(value)}>
          {this.renderInspectionTypeItem(item, index)}
          <View style={styles.content}>
            {this.renderImage(item)}
            <AppText numberOfLines={3} style={styles.description}>
              {value.description}
            </AppText>
          </View>
        </Pressable>
        {this.renderActionBar(value, index)}
        {this.renderCheckedItem(item, index)}
      </View>
    );
  }

  /**
   * As a PureComponent the card redraws only when a prop is a new value. A record changed in
   * place, or rights that change alone, leave the old buttons standing until the list passes a new
   * item.
   */
  override render(): ReactNode {
    return this.renderItem(this.props.item, this.props.index);
  }
}

export const styles = StyleSheet.create({
  card: { marginHorizontal: space.card, marginBottom: 10, borderRadius: radius.card, backgroundColor: color.white },
  header: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: space.card },
  icon: { width: size.iconSmall, height: size.iconSmall },
  title: { flex: 1, color: color.text, fontSize: font.value },
  tag: {
    minHeight: 20,
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderTopLeftRadius: 10,
    borderBottomLeftRadius: 10,
  },
  content: { flexDirection: 'row', gap: 12, paddingHorizontal: space.card },
  picture: { width: 68, height: 68 },
  description: { flex: 1, color: color.textSecond, fontSize: font.body },
  actionBar: {
    minHeight: size.target,
    flexDirection: 'row-reverse',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: space.card,
    paddingVertical: 8,
  },
  button: { height: size.buttonInCard, minWidth: 75, backgroundColor: color.white },
  entryTip: { color: color.hint, fontSize: font.body },
});
