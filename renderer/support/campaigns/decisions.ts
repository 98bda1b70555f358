export const finishCampaign = (_: string, __: string) => {}
