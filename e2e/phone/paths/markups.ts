import { person, phone } from '../person';

/** A comment on a drawing mentions a user, and the link to the drawing is shared through the phone's own dialog. */
export const markups = async () => {
  const { Share }: typeof import('react-native') = require('react-native');
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: Share.sharedAction });

  await person.press('施工图纸');
  await person.press(/^V2\.0/);
  await person.press('一层平面图.dwg');
  await person.press('更多');
  await person.choose('查看批注');
  await person.press(/标高与结构图不符/);
  await person.press('评论');
  await person.press('提到他人');
  await person.type('请输入用户名称', '李');
  await person.choose(/李工/);
  await person.press('确定');
  await person.reads('@李工');
  await person.press('发送');
  await person.reads('评论(2)');
  await person.goBack();
  await person.goBack();

  await person.press('更多');
  await person.choose('分享');
  await person.reads(/^[0-9A-Z]{4}$/);
  await person.press('微信');
  await person.sees('一层平面图.dwg');
  expect(share).toHaveBeenCalledWith(
    expect.objectContaining({ message: expect.stringMatching(/一层平面图\.dwg\n提取密码：\w{4}\nhttp.*share\.html/) }),
    expect.anything(),
  );
  await person.goBack();
  await person.goBack();
  await person.goBack();

  // A comment that mentions the user opens from a notification of the phone.
  const link = { source: 'Demo_Drawing', viewerType: 'drawn', containerId: '602', sourceId: '6021', projectId: '2001' };
  person.close();
  phone.tapNotification({
    messageType: 'MARK_UP',
    deptId: '2001',
    targetType: 'markupComment',
    targetId: '8101',
    link: JSON.stringify({ params: link }),
  });
  await person.reopen();
  await person.reads('@张工 已核对');
  await person.goBack();
};
