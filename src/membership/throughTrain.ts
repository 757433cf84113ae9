/** Texts of the result page after an application for the through-train. */
export const APPLIED = {
  successText: '提交成功',
  description:
    '直通车申请已提交成功！管理员审核通过后即可发布，请耐心等待。在【开通记录】中可查看直通车审核进度哦',
};
